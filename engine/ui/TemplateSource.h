// Turns templates as they are written, with pieces of others in them, into plain trees. The packer and the view generator use
// this; the running game reads only the result.
//
//     <use piece="UI/Common/Cell" name="Cell3" at="0 40">         the piece; these attributes replace those of its root
//       <set node="Title" term="UI_Cell_Title"> <image .../> </set>   the same for a node in it; children are added
//       <remove node="Price"/>
//       <rename node="Egg" to="Card"/>                            every node Egg, Egg1, Egg2 ... is called Card, Card1, Card2 ...
//       <atlas from="Easter" to="Xmas"/>                          pictures of one atlas come from another, if that has them
//       <label .../>                                              further children of its root
//     </use>
//
// A template's root may be a <use>, too: then it builds on the other one, and its view class derives from the other's. So that the
// base class finds renamed nodes, a component FormerName keeps their old names.
#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

class TemplateSource {
public:
    struct File {
        std::string name;   // for messages
        std::string text;
    };
    using Loader = std::function<std::optional<File>(const std::string& path)>;   // "UI/Common/Cell"

    // The names of an atlas's pictures; null when there is no such atlas.
    using Pictures = std::function<const std::set<std::string>*(const std::string& atlas)>;

    // With `places`, each node of the result says where it was written: place="Cell.xml:12".
    explicit TemplateSource(Loader load, bool places = false, Pictures pictures = {})
        : load(std::move(load)), pictures(std::move(pictures)), places(places) {}

    // The plain tree as XML. The root of each piece has its path: piece="UI/Common/Cell"; that of the whole tree, what it builds on.
    // Nullopt if there was any problem.
    std::optional<std::string> Expand(const std::string& path);
    // "Cell.xml:12: there is no node Title", of all calls so far.
    const std::vector<std::string>& Problems() const { return problems; }

private:
    struct Expander;
    Loader load;
    Pictures pictures;
    bool places;
    std::vector<std::string> problems;
};
