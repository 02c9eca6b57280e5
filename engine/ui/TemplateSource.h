// Templates as they are written, with pieces of others in them, made into plain trees. The packer and the view generator use
// it; the running game reads only the result.
//
//     <use piece="UI/Common/Cell" name="Cell3" at="0 40">         the piece's root with these attributes in place of its own
//       <set node="Title" term="UI_Cell_Title"> <image .../> </set>   the same for a node in it; children are added
//       <remove node="Price"/>
//       <rename node="Egg" to="Card"/>                            every node Egg, Egg1, Egg2 ... is called Card, Card1, Card2 ...
//       <atlas from="Easter" to="Xmas"/>                          pictures of one atlas come from another, if that has them
//       <label .../>                                              further children of its root
//     </use>
//
// A whole template may be such a piece: then it builds on the other one, and its view on the other's view. So views also find
// what was renamed under its old name, which a component FormerName keeps.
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

    // The plain tree as XML. A node that came from a piece says so: piece="UI/Common/Cell"; the root, what it builds on. None
    // when anything was wrong.
    std::optional<std::string> Expand(const std::string& path);
    // "Cell.xml:12: there is no node Title", of all calls so far.
    const std::vector<std::string>& Problems() const { return problems; }

private:
    struct Work;
    Loader load;
    Pictures pictures;
    bool places;
    std::vector<std::string> problems;
};
