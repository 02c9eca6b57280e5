// viewgen <content> <out>: writes a view class for each template of a window or cell in <content>/Export/UI.
//
// engine/ui/View.h explains which nodes get members, and how classes and members are named.
#include "engine/data/Digests.h"
#include "engine/ui/Template.h"
#include "engine/ui/TemplateSource.h"

#include <fmt/ranges.h>
#include <pugixml.hpp>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <set>
#include <sstream>

namespace fs = std::filesystem;
using pugi::xml_node;

namespace {

struct Word {
    std::string_view component, word, header;
    bool control = false;   // gets members even if its name has no prefix
};

const Word words[] = {
    {"Button", "Button", "engine/ui/Controls.h", true},
    {"Toggle", "Toggle", "engine/ui/Controls.h", true},
    {"ToggleGroup", "ToggleGroup", "engine/ui/Controls.h"},
    {"Slider", "Slider", "engine/ui/Controls.h", true},
    {"ScrollView", "ScrollRect", "engine/ui/ScrollView.h", true},
    {"ScrollBar", "ScrollBar", "engine/ui/ScrollView.h"},
    {"InputField", "InputField", "engine/ui/InputField.h", true},
    {"Image", "Image", "engine/draw/Image.h"},
    {"Texture", "Texture", "engine/draw/Image.h"},
    {"Label", "Text", "engine/ui/Label.h"},
    {"Animator", "Animator", "engine/motion/Animator.h"},
    {"Clip", "Animation", "engine/motion/Clip.h"},
    {"Figure", "Figure", "engine/motion/Figure.h"},
    {"Particles", "Particles", "engine/motion/Particles.h"},
    {"Canvas", "Canvas", "engine/draw/Canvas.h"},
    {"CanvasGroup", "CanvasGroup", "engine/draw/Canvas.h"},
};

// A node that gets members in the view.
struct BoundNode {
    std::string path, stem;                      // "Root/__Title", "Title"
    std::vector<std::string> components;
    const struct ViewClass* view = nullptr;      // of the node itself, if it is a piece or a part ("**")
};

struct ViewClass {
    std::string name, path;                      // `path`: empty for parts
    const ViewClass* base = nullptr;
    std::vector<BoundNode> bound;                // without those of `base`
    std::set<std::string> used;                  // stems, and the components of the root
    std::vector<std::string> members, binding;

    bool BindsAnything() const { return !bound.empty() || (base && base->BindsAnything()); }
};

class Generator {
public:
    Generator(fs::path content, fs::path out)
        : content(std::move(content)),
          out(std::move(out)),
          source([this](const std::string& path) { return Load(path); }, true) {}

    bool Run() {
        std::vector<std::string> paths;
        for (const auto& entry : fs::recursive_directory_iterator(content / "Export/UI"))
            if (entry.path().extension() == ".xml")
                paths.push_back(fs::relative(entry.path(), content / "Export").replace_extension().generic_string());
        std::sort(paths.begin(), paths.end());
        NameClasses(paths);
        for (const std::string& path : paths) {
            if (path.ends_with(tabletSuffix)) CheckTablet(path);
            else ViewOf(path);
        }
        for (const auto& [name, file] : files) Write(name, file);
        for (const auto& entry : fs::directory_iterator(out))
            if (!files.contains(entry.path().stem().string())) fs::remove(entry.path());
        for (const std::string& problem : source.Problems()) std::cerr << problem << "\n";
        for (const std::string& problem : problems) std::cerr << problem << "\n";
        return problems.empty() && source.Problems().empty();
    }

private:
    static constexpr std::string_view tabletSuffix = "_IPAD";   // the same window for less wide screens

    struct Header {
        std::set<std::string> includes;
        std::string text;
    };

    std::optional<TemplateSource::File> Load(const std::string& path) {
        std::ifstream file(content / "Export" / (path + ".xml"), std::ios::binary);
        if (!file) return {};
        return TemplateSource::File{(content / "Export" / (path + ".xml")).generic_string(), {std::istreambuf_iterator<char>(file), {}}};
    }

    void Problem(const std::string& path, const std::string& what) {
        problems.push_back((content / "Export" / path).generic_string() + ".xml:1: " + what);
    }
    void Problem(const xml_node& node, const std::string& what) {
        std::string line = std::string(node.attribute("place").value()) + ": " + what;
        if (std::find(problems.begin(), problems.end(), line) == problems.end()) problems.push_back(line);
    }

    // The whole tree of a template; an empty node if it has errors.
    xml_node Tree(const std::string& path) {
        auto [known, added] = trees.try_emplace(path);
        if (std::optional<std::string> plain = added ? source.Expand(path) : std::nullopt) known->second.load_string(plain->c_str());
        return known->second.document_element();
    }

    // The template that this one extends; empty if none.
    std::string BaseOf(const std::string& path) {
        std::string base = Tree(path).attribute("piece").value();
        return base.ends_with(tabletSuffix) ? base.substr(0, base.size() - tabletSuffix.size()) : base;
    }
    bool BuildsOn(std::string path, const std::string& other) {
        while (!path.empty() && path != other) path = BaseOf(path);
        return path == other;
    }

    static std::string NameOf(const std::string& path) { return path.substr(path.rfind('/') + 1); }

    void NameClasses(const std::vector<std::string>& paths) {
        std::map<std::string, std::vector<std::string>> byName;
        for (const std::string& path : paths)
            if (!path.ends_with(tabletSuffix)) byName[NameOf(path)].push_back(path);
        std::map<std::string, std::string> taken;
        for (const auto& [name, same] : byName)
            for (const std::string& path : same) {
                bool plain = std::all_of(same.begin(), same.end(), [&](const std::string& other) { return BuildsOn(other, path); });
                std::string& view = names[path] = (plain ? "" : fs::path(path).parent_path().filename().string()) + name + "View";
                if (auto [other, added] = taken.emplace(view, path); !added) Problem(path, "its view has the same name as that of " + other->second);
            }
    }

    // The view class of a template; the first call generates it. Null if there is no such template.
    const ViewClass* ViewOf(const std::string& path) {
        if (!names.contains(path)) return nullptr;
        auto [known, added] = views.try_emplace(path);
        ViewClass& view = known->second;
        if (!added) return &view;
        view.name = names[path];
        view.path = path;
        xml_node root = Tree(path);
        if (!root) return &view;
        Header header;
        if (std::string base = BaseOf(path); !base.empty()) view.base = Include(header, base);
        Fill(header, view, root);
        Emit(header, view);
        Header& file = files[NameOf(path) + "View"];
        file.includes.merge(header.includes);
        file.text += header.text;
        return &view;
    }

    const ViewClass* Include(Header& header, const std::string& path) {
        header.includes.insert("views/" + NameOf(path) + "View.h");
        return ViewOf(path);
    }

    // A controller uses one view for both shapes of a window, so this template must have the same nodes.
    void CheckTablet(const std::string& path) {
        std::string other = path.substr(0, path.size() - tabletSuffix.size());
        if (!names.contains(other)) return Problem(path, "there is no " + other);
        xml_node root = Tree(path);
        if (!root) return;
        Header ignored;
        ViewClass more{.name = names[other], .base = ViewOf(other)};
        Fill(ignored, more, root);
        for (const BoundNode& node : more.bound) Problem(path, more.name + " is made from a template without the node " + node.path);
    }

    void Write(const std::string& name, const Header& file) {
        std::string result = "// Made by viewgen.\n#pragma once\n\n#include \"engine/ui/View.h\"\n";
        for (const std::string& include : file.includes)
            if (include != "views/" + name + ".h") result += "#include \"" + include + "\"\n";
        result += file.text;
        fs::path path = out / (name + ".h");
        std::ifstream old(path, std::ios::binary);
        if (std::string(std::istreambuf_iterator<char>(old), {}) == result) return;
        if (!(std::ofstream(path, std::ios::binary) << result).flush()) problems.push_back("cannot write " + path.generic_string());
    }

    static bool IsNode(const xml_node& node) { return node.type() == pugi::node_element && std::islower(static_cast<unsigned char>(node.name()[0])); }

    static std::vector<std::string> ComponentsOf(const xml_node& node) {
        std::vector<std::string> all;
        if (auto* own = Templates::ComponentsOf(node.name())) all.assign(own->begin(), own->end());
        for (const xml_node& child : node.children())
            if (!IsNode(child)) all.emplace_back(child.name());
        return all;
    }

    static std::string WordFor(const Word& word, const xml_node& node) {
        return word.component == "Label" && node.attribute("term") ? "TextMesh" : std::string(word.word);
    }

    // The start of the names of a node's members; empty if it gets none.
    std::string StemOf(const xml_node& node) {
        if (std::string bind = node.attribute("bind").value(); !bind.empty()) return bind;
        std::string name = node.attribute("name").value();
        std::erase_if(name, [](char letter) { return letter == ' ' || letter == '-'; });   // "Scroll View"
        if (name.starts_with("**")) return "xx" + name.substr(2);
        if (name.starts_with("__")) return name.substr(2);
        std::vector<std::string> components = ComponentsOf(node);
        bool control = std::any_of(std::begin(words), std::end(words), [&](const Word& word) {
            return word.control && std::find(components.begin(), components.end(), word.component) != components.end();
        });
        return control || PieceView(node) ? name : "";
    }

    // The view of the template that a node uses; null if it uses none, or one with nothing to bind.
    const ViewClass* PieceView(const xml_node& node) {
        const ViewClass* view = ViewOf(node.attribute("piece").value());
        return view && view->BindsAnything() ? view : nullptr;
    }

    void Fill(Header& header, ViewClass& view, const xml_node& root) {
        Covered covered;
        if (view.base) {
            view.used = view.base->used;
            Cover(*view.base, root, covered);
        }
        for (const std::string& component : ComponentsOf(root))
            for (const Word& word : words)
                if (word.component == component) {
                    std::string member = WordFor(word, root);
                    if (!view.used.insert(member).second) continue;
                    header.includes.insert(std::string(word.header));
                    view.members.push_back("Bound<::" + component + "> " + member + ";");
                    view.binding.push_back("Bind(&root, " + member + ")");
                }
        for (const xml_node& child : root.children()) Walk(header, view, child, "", covered);
    }

    // Nodes that already have members in another view, with the stems of these.
    using Covered = std::map<size_t, std::set<std::string>>;

    // Marks the nodes of `view` in a tree that will be used with it, and reports those that are missing.
    void Cover(const ViewClass& view, const xml_node& root, Covered& covered) {
        if (view.base) Cover(*view.base, root, covered);
        for (const BoundNode& each : view.bound) {
            xml_node node = Find(root, each.path);
            if (!node) {
                Problem(root, fmt::format("{} needs the node {}: hide it with active=\"0\"", view.name, each.path));
                continue;
            }
            std::vector<std::string> components = ComponentsOf(node);
            for (const std::string& component : each.components)
                if (std::find(components.begin(), components.end(), component) == components.end())
                    Problem(node, fmt::format("{} needs the component {} here", view.name, component));
            covered[node.hash_value()].insert(each.stem);
            if (each.view) Cover(*each.view, node, covered);
        }
    }

    // Searches as View::NodeAt does, but never ignores "__" and "**".
    static xml_node Find(xml_node at, std::string_view path) {
        while (at && !path.empty()) {
            size_t end = std::min(path.find('/'), path.size());
            std::string name(path.substr(0, end));
            path.remove_prefix(std::min(end + 1, path.size()));
            xml_node named = at.find_child([&](const xml_node& child) { return IsNode(child) && child.attribute("name").value() == name; });
            at = named ? named : at.find_child([&](const xml_node& child) {
                return IsNode(child) && child.find_child_by_attribute("FormerName", "name", name.c_str());
            });
        }
        return at;
    }

    void Walk(Header& header, ViewClass& view, const xml_node& node, const std::string& above, Covered& covered) {
        if (!IsNode(node)) return;
        std::string name = node.attribute("name").value(), at = above + name, stem = StemOf(node);
        if (!stem.empty() && !covered[node.hash_value()].contains(stem)) {
            std::string suffix = Bind(header, view, node, stem, at);
            if (const ViewClass* part = name.starts_with("**") ? PartView(header, view, node) : PieceView(node)) {
                if (!part->path.empty()) Include(header, part->path);
                view.bound.back().view = part;
                view.members.push_back("::" + part->name + " " + stem + "View" + suffix + ";");
                view.binding.push_back(stem + "View" + suffix + ".FindChildren(*" + stem + "Transform" + suffix + ", false)");
                Cover(*part, node, covered);
            }
        }
        for (const xml_node& child : node.children()) Walk(header, view, child, at + "/", covered);
    }

    // Adds the members of one node. Returns the suffix of their names, which is only needed if a name is repeated.
    std::string Bind(Header& header, ViewClass& view, const xml_node& node, const std::string& stem, const std::string& at) {
        for (const BoundNode& other : view.bound)
            if (other.path == at && other.stem == stem) Problem(node, "there are two nodes " + at);
        std::string suffix = view.used.insert(stem).second ? "" : "_" + Md5Of(at).substr(0, 8);
        std::string transform = stem + "Transform" + suffix;
        BoundNode& bound = view.bound.emplace_back(at, stem);
        view.members.push_back("Bound<Node> " + transform + ";");
        view.binding.push_back("Find(root, \"" + at + "\", " + transform + ")");
        for (const std::string& component : ComponentsOf(node))
            for (const Word& word : words) {
                if (word.component != component) continue;
                bound.components.push_back(component);
                std::string member = stem + WordFor(word, node);
                header.includes.insert(std::string(word.header));
                view.members.push_back("Bound<::" + component + "> " + member + suffix + ";");
                view.binding.push_back("Bind(" + transform + ", " + member + suffix + ")");
                if (component != "ScrollView") continue;
                std::string viewport = member + "Viewport" + suffix, inner = member + "Content" + suffix;
                view.members.push_back("Bound<Node> " + viewport + ", " + inner + ";");
                view.binding.push_back("(" + viewport + " = &" + member + suffix + "->Viewport(), " + inner + " = " + member +
                                       suffix + "->Content(), true)");
            }
        return suffix;
    }

    // One class for "**Egg1" and all other eggs of a window. What the first one lacks gets members in the window's own view.
    const ViewClass* PartView(Header& header, const ViewClass& view, const xml_node& node) {
        std::string plain = std::string(node.attribute("name").value()).substr(2);
        plain.resize(plain.find_last_not_of("0123456789") + 1);
        std::string name = view.name.substr(0, view.name.size() - 4) + plain + "View";
        auto [known, added] = parts.try_emplace(name);
        if (added) {
            known->second.name = name;
            if (const ViewClass* piece = PieceView(node)) known->second.base = Include(header, piece->path);
            Fill(header, known->second, node);
            Emit(header, known->second);
        }
        return &known->second;
    }

    // Star1Transform to Star5Transform are also available as a list: StarTransforms().
    static std::string Rows(const ViewClass& view) {
        std::map<std::string, std::pair<std::string, std::vector<std::string>>> rows;   // type and members by name
        for (std::string_view member : view.members) {
            size_t space = member.rfind(' '), digit = member.find_first_of("0123456789", space);
            size_t word = std::min(member.find_first_not_of("0123456789", digit), member.size());
            std::string type(member.substr(0, space)), name(member.substr(space + 1, member.size() - space - 2));
            if (digit == member.npos || type.find(',') != type.npos) continue;
            bool handle = type.starts_with("Bound<");
            auto& [rowType, names] = rows[std::string(member.substr(space + 1, digit - space - 1)) +
                                          std::string(member.substr(word, member.size() - word - 1)) + "s"];
            rowType = handle ? type.substr(6, type.size() - 7) : type;
            if (std::to_string(names.size() + 1) == member.substr(digit, word - digit)) names.push_back((handle ? "" : "&") + name);
        }
        std::string text;
        for (const auto& [name, row] : rows)
            if (row.second.size() > 1)
                text += fmt::format("    std::array<{}*, {}> {}() {{ return {{{}}}; }}\n", row.first, row.second.size(), name,
                                    fmt::join(row.second, ", "));
        return text.empty() ? text : text + "\n";
    }

    static void Emit(Header& header, const ViewClass& view) {
        std::string& text = header.text;
        text += "\nclass " + view.name + " : public " + (view.base ? "::" + view.base->name : "View") + " {\npublic:\n";
        text += "    static constexpr const char* AssetPath4Template = \"" + view.path + "\";\n\n";
        for (const std::string& member : view.members) text += "    " + member + "\n";
        if (!view.members.empty()) text += "\n";
        text += Rows(view);
        text += "    // False when the template lacks a node; the log names it.\n";
        text += "    [[nodiscard]] bool FindChildren(Node& root, bool resetPosition = true) {\n";
        text += "        return " + (view.base ? "::" + view.base->name + "::FindChildren" : std::string("BindRoot"));
        text += "(root, resetPosition)";
        for (const std::string& each : view.binding) text += " &&\n               " + each;
        text += ";\n    }\n";
        if (!view.path.empty()) {
            text += "\n    // A new tree of the template, a child of `parent`. False, and nothing is left of it, when it lacks a node.\n";
            text +=
                "    [[nodiscard]] bool Make(Node* parent = nullptr) { return MakeTree(AssetPath4Template, parent) && "
                "(FindChildren(*transform, false) || DropTree()); }\n";
        }
        text += "};\n";
    }

    fs::path content, out;
    TemplateSource source;
    std::map<std::string, pugi::xml_document> trees;   // these three by path
    std::map<std::string, std::string> names;          // of the view classes
    std::map<std::string, ViewClass> views;
    std::map<std::string, ViewClass> parts;            // by class name
    std::map<std::string, Header> files;               // by name, without ".h"
    std::vector<std::string> problems;
};

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "viewgen <content> <out>\n";
        return 2;
    }
    fs::create_directories(arguments[2]);
    return Generator(arguments[1], arguments[2]).Run() ? 0 : 1;
}
