/*
 * Expands a template into a single XML text, in which each use element is replaced by a copy of
 * the piece it names, with the changes listed inside it. Load parses a file and Copy copies its
 * tree, calling Load again for each piece on the way, so pieces can contain pieces. Changes are
 * applied to a piece once it is fully copied, so their paths refer to the expanded tree. Problems
 * are collected while the work goes on, and a single new one leaves Expand without a result.
 */
#include "engine/ui/TemplateSource.h"

#include <fmt/format.h>
#include <pugixml.hpp>

#include <cstring>
#include <sstream>

using pugi::xml_node;

static bool Is(const xml_node& node, const char* name) { return std::strcmp(node.name(), name) == 0; }

static bool IsNode(const xml_node& node) {   // elements with small letters are nodes, except instructions to a piece
    if (node.type() != pugi::node_element || !std::islower(static_cast<unsigned char>(node.name()[0]))) return false;
    for (const char* instruction : {"set", "remove", "rename", "atlas"})
        if (Is(node, instruction)) return false;
    return true;
}

struct TemplateSource::Expander {
    TemplateSource& source;
    std::vector<std::string> open = {};   // templates that are being expanded, to find pieces that contain themselves

    // Refers to the file that Load holds, so it is of use only while that file is being copied.
    struct Origin {
        const File& file;
        std::string Place(const xml_node& node) const {
            auto end = file.text.begin() + std::min<ptrdiff_t>(std::max<ptrdiff_t>(node.offset_debug(), 0), static_cast<ptrdiff_t>(file.text.size()));
            return fmt::format("{}:{}", file.name, std::count(file.text.begin(), end, '\n') + 1);
        }
    };

    // Appends the template `path` to `parent` and returns its root; an empty node if there was a problem.
    xml_node Load(const std::string& path, xml_node parent, const std::string& asked) {
        // If A uses B and B uses A, the list holds A and B when A is asked for again. Using a
        // piece twice side by side is fine, since its path is taken off the list after each copy.
        if (std::find(open.begin(), open.end(), path) != open.end()) return Fail(asked + path + " refers to itself");
        std::optional<File> file = source.load(path);
        if (!file) return Fail(asked + "there is no template " + path);
        pugi::xml_document document;
        pugi::xml_parse_result result = document.load_buffer(file->text.data(), file->text.size());
        if (!result) {
            auto line = std::count(file->text.begin(), file->text.begin() + result.offset, '\n') + 1;
            return Fail(fmt::format("{}:{}: {}", file->name, line, result.description()));
        }
        open.push_back(path);
        xml_node root = Copy(document.document_element(), parent, {*file});
        open.pop_back();
        return root;
    }

    // Returns an empty node so that callers can report and leave in one statement.
    xml_node Fail(std::string problem) {
        source.problems.push_back(std::move(problem));
        return {};
    }

    // Pieces are inserted while the tree is copied, when places in the file are still known.
    xml_node Copy(const xml_node& from, xml_node parent, const Origin& origin) {
        if (!Is(from, "use")) {
            xml_node made = parent.append_child(from.name());
            for (const auto& attribute : from.attributes()) made.append_copy(attribute);
            if (source.places) made.append_attribute("place") = origin.Place(from).c_str();
            CopyChildren(from, made, origin);
            return made;
        }
        std::string piece = from.attribute("piece").value();
        xml_node made = Load(piece, parent, origin.Place(from) + ": ");
        // Load has already reported why.
        if (!made) return {};
        // The attributes of the use element win over those of the piece's root; the changes inside
        // it come afterwards.
        Override(from, made);
        // The root already carries a piece name if the piece itself consists of a use element. The
        // outermost name replaces it.
        made.remove_attribute("piece");
        made.append_attribute("piece") = piece.c_str();
        // Copy noted a place in the piece's file; the root is to point to where the piece is used.
        if (source.places) made.attribute("place") = origin.Place(from).c_str();
        for (const xml_node& change : from.children()) Change(change, made, origin);
        return made;
    }

    void CopyChildren(const xml_node& from, xml_node to, const Origin& origin) {
        for (const xml_node& child : from.children())
            if (child.type() == pugi::node_element) Copy(child, to, origin);
    }

    static void Override(const xml_node& from, xml_node to) {
        for (const auto& attribute : from.attributes()) {
            // These say where to look, and don't belong to the target.
            if (std::strcmp(attribute.name(), "piece") == 0 || std::strcmp(attribute.name(), "node") == 0) continue;
            // Appending doesn't replace, so the old attribute has to go first, or there would be
            // two of that name.
            to.remove_attribute(attribute.name());
            to.append_copy(attribute);
        }
    }

    void Change(const xml_node& change, xml_node root, const Origin& origin) {
        if (change.type() != pugi::node_element) return;
        if (Is(change, "set") || Is(change, "remove")) {
            std::string path = change.attribute("node").value();
            // Without a path this is the root of the piece, so a set element without a node
            // changes the root.
            xml_node target = Find(root, path);
            if (!target) {
                Fail(origin.Place(change) + ": there is no node " + path);
            } else if (Is(change, "remove")) {
                target.parent().remove_child(target);
            } else {
                Override(change, target);
                // Elements inside a set element are added to the target, and may be pieces again.
                CopyChildren(change, target, origin);
            }
        } else if (Is(change, "rename")) {
            std::string name = change.attribute("node").value(), to = change.attribute("to").value();
            if (Rename(root, name, to) == 0) Fail(origin.Place(change) + ": there is no node " + name);
        } else if (Is(change, "atlas")) {
            std::string from = change.attribute("from").value(), to = change.attribute("to").value();
            const std::set<std::string>* has = nullptr;
            // Both atlases have to exist. The new one comes last, so its pictures are what remains
            // for ChangeAtlas.
            for (const std::string& atlas : {from, to}) {
                has = source.pictures ? source.pictures(atlas) : nullptr;
                if (source.pictures && !has) return void(Fail(origin.Place(change) + ": there is no atlas " + atlas));
            }
            // With the colon, "UICommon" matches "UICommon:button_close", but not
            // "UICommon/Frame:panel".
            ChangeAtlas(root, from + ":", to + ":", has);
        } else {
            // Anything else, a node or a component, is added to the root of the piece.
            Copy(change, root, origin);
        }
    }

    static xml_node Find(xml_node root, std::string_view path) {
        xml_node at = root;
        while (!path.empty() && at) {
            size_t end = std::min(path.find('/'), path.size());
            std::string_view part = path.substr(0, end);
            path.remove_prefix(std::min(end + 1, path.size()));
            // Each part of the path goes down one level, to the first child node of that name;
            // components are not considered. A part that is not found ends the search with an
            // empty node.
            at = at.find_child([&](const xml_node& child) { return IsNode(child) && child.attribute("name").value() == part; });
        }
        return at;
    }

    static int Rename(xml_node node, const std::string& name, const std::string& to) {
        int count = 0;
        // Children come first: a FormerName that was added before this loop would match the name
        // itself and be renamed, too.
        for (xml_node child : node.children()) count += Rename(child, name, to);
        std::string_view own = node.attribute("name").value();
        // Numbers at the end are kept: renaming Item to Slot turns Item12 into Slot12. For a name
        // of digits only, the stem is empty, as npos + 1 is 0.
        size_t stem = own.find_last_not_of("0123456789") + 1;
        if (own.substr(0, stem) != name) return count;
        node.append_child("FormerName").append_attribute("name") = std::string(own).c_str();
        // The old name is a view into this attribute, so the new one is put together completely
        // before it is assigned.
        node.attribute("name") = (to + std::string(own.substr(stem))).c_str();
        if (to.starts_with("__") || to.starts_with("**")) node.remove_attribute("bind");   // the new name is enough to bind it
        return count + 1;
    }

    // `has`: the pictures in the new atlas; others stay as they are. Null: change all.
    static void ChangeAtlas(xml_node node, const std::string& from, const std::string& to, const std::set<std::string>* has) {
        // Looks at every attribute, whatever its name, since any may refer to a picture.
        for (pugi::xml_attribute attribute : node.attributes()) {
            std::string value = attribute.value();
            if (!value.starts_with(from)) continue;
            std::string picture = value.substr(from.size());
            if (!has || has->contains(picture)) attribute = (to + picture).c_str();
        }
        for (xml_node child : node.children()) ChangeAtlas(child, from, to, has);
    }
};

std::optional<std::string> TemplateSource::Expand(const std::string& path) {
    // The list may still hold problems of earlier calls, so only an increase counts.
    size_t before = problems.size();
    pugi::xml_document document;
    Expander expander{*this};
    expander.Load(path, document, "");
    if (problems.size() > before) return {};
    std::ostringstream out;
    document.save(out, "", pugi::format_raw | pugi::format_no_declaration);
    return std::move(out).str();
}
