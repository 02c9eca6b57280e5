// viewgen <content> <out>: writes a view class for each window and cell template below <content>/Export/UI.
//
// A class is called like its template, and engine/ui/View.h shows how to use it. It has members for the nodes that a controller
// uses: those whose names begin with "__" or "**", controls, and whatever says bind="Name". A member is called like its node,
// without a leading "__", and what it is: CloseButtonTransform (the node), CloseButtonButton. "**Egg1" is a part with a view of
// its own: xxEgg1View of the class (window)EggView, which "**Egg2" shares. So is a used piece that has a view.
#include "engine/data/Digests.h"
#include "engine/ui/Template.h"
#include "engine/ui/TemplateSource.h"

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
    bool control = false;   // bound also under a plain name
};

const Word words[] = {
    {"Button", "Button", "engine/ui/Controls.h", true},
    {"Toggle", "Toggle", "engine/ui/Controls.h", true},
    {"ToggleGroup", "ToggleGroup", "engine/ui/Controls.h"},
    {"Slider", "Slider", "engine/ui/Controls.h", true},
    {"ScrollView", "ScrollRect", "engine/ui/ScrollView.h", true},
    {"ScrollBar", "ScrollBar", "engine/ui/ScrollView.h"},
    {"InputField", "InputField", "engine/ui/InputField.h", true},
    {"Image", "Image", "engine/ui/Image.h"},
    {"Texture", "Texture", "engine/ui/Image.h"},
    {"Label", "Text", "engine/ui/Label.h"},
    {"Animator", "Animator", "engine/motion/Animator.h"},
    {"Clip", "Animation", "engine/motion/Clip.h"},
    {"Figure", "Figure", "engine/motion/Figure.h"},
    {"Particles", "Particles", "engine/motion/Particles.h"},
    {"Canvas", "Canvas", "engine/draw/Canvas.h"},
    {"CanvasGroup", "CanvasGroup", "engine/draw/Canvas.h"},
};

struct ViewClass {
    std::string name, window, path;              // window and path: empty for parts
    std::vector<std::string> members, binding;
    std::set<std::string> used;                  // member names
    std::vector<std::pair<std::string, std::string>> bound;   // node path and member stem, to compare variants
    std::vector<std::string> parts;              // classes of "**" nodes that are written already
};

class Generator {
public:
    Generator(fs::path content, fs::path out) : content(std::move(content)), out(std::move(out)), source([this](const std::string& path) { return Load(path); }, true) {}

    bool Run() {
        std::vector<std::string> paths;
        for (const auto& entry : fs::recursive_directory_iterator(content / "Export/UI"))
            if (entry.path().extension() == ".xml") paths.push_back(fs::relative(entry.path(), content / "Export").replace_extension().generic_string());
        std::sort(paths.begin(), paths.end());
        std::map<std::string, std::string> classes;
        for (const std::string& path : paths)
            if (!path.ends_with("_IPAD")) {
                std::string name = fs::path(path).filename().string();
                if (auto [place, added] = classes.emplace(name, path); !added) Problem(path, "its view would be called like that of " + place->second);
                templates[path] = name + "View";
            }
        std::set<std::string> written;
        for (const std::string& path : paths) Write(path, written);
        for (const auto& entry : fs::directory_iterator(out))
            if (!written.contains(entry.path().filename().string())) fs::remove(entry.path());
        for (const std::string& problem : source.Problems()) std::cerr << problem << "\n";
        for (const std::string& problem : problems) std::cerr << problem << "\n";
        return problems.empty() && source.Problems().empty();
    }

private:
    std::optional<TemplateSource::File> Load(const std::string& path) {
        std::ifstream file(content / "Export" / (path + ".xml"), std::ios::binary);
        if (!file) return {};
        return TemplateSource::File{(content / "Export" / (path + ".xml")).generic_string(), {std::istreambuf_iterator<char>(file), {}}};
    }

    void Problem(const std::string& path, const std::string& what) { problems.push_back((content / "Export" / path).generic_string() + ".xml:1: " + what); }
    void Problem(const xml_node& node, const std::string& what) { problems.push_back(std::string(node.attribute("place").value()) + ": " + what); }

    void Write(const std::string& path, std::set<std::string>& written) {
        std::optional<std::string> plain = source.Expand(path);
        if (!plain) return;
        pugi::xml_document document;
        document.load_string(plain->c_str());
        bool wide = path.ends_with("_IPAD");
        std::string base = wide ? path.substr(0, path.size() - 5) : path;
        headers.clear();
        text.clear();
        ViewClass view{.name = templates[base], .window = base.substr(3), .path = base};
        Fill(view, document.document_element());
        if (wide) {
            // The controller has one view for both shapes of the window.
            if (view.bound != bound[base]) Problem(path, "its bound nodes differ from those of " + base);
            return;
        }
        bound[base] = view.bound;
        Emit(view);
        std::string result = "// Made by viewgen from " + path + ".xml.\n#pragma once\n\n#include \"engine/ui/View.h\"\n";
        for (const std::string& header : headers) result += "#include \"" + header + "\"\n";
        result += text;
        std::string file = view.name + ".h";
        written.insert(file);
        std::ifstream old(out / file, std::ios::binary);
        if (std::string(std::istreambuf_iterator<char>(old), {}) != result) std::ofstream(out / file, std::ios::binary) << result;
    }

    static std::vector<std::string> ComponentsOf(const xml_node& node) {
        std::vector<std::string> all;
        if (auto* own = Templates::ComponentsOf(node.name())) all.assign(own->begin(), own->end());
        for (const xml_node& child : node.children())
            if (std::isupper(static_cast<unsigned char>(child.name()[0]))) all.emplace_back(child.name());
        return all;
    }

    static std::string WordFor(const Word& word, const xml_node& node) {
        return word.component == "Label" && node.attribute("term") ? "TextMesh" : std::string(word.word);
    }

    void Fill(ViewClass& view, const xml_node& root) {
        for (const std::string& component : ComponentsOf(root))
            for (const Word& word : words)
                if (word.component == component) {
                    std::string member = WordFor(word, root);
                    if (!view.used.insert(member).second) continue;
                    headers.insert(std::string(word.header));
                    view.members.push_back("::" + component + "* " + member + " = nullptr;");
                    view.binding.push_back("Take(&root, " + member + ")");
                }
        for (const xml_node& child : root.children()) Walk(view, child, "");
    }

    void Walk(ViewClass& view, const xml_node& node, const std::string& above) {
        if (node.type() != pugi::node_element || std::isupper(static_cast<unsigned char>(node.name()[0]))) return;
        std::string name = node.attribute("name").value(), at = above + name;
        std::vector<std::string> components = ComponentsOf(node);
        bool part = name.starts_with("**"), control = false;
        for (const Word& word : words)
            control = control || (word.control && std::find(components.begin(), components.end(), word.component) != components.end());
        std::string piece = node.attribute("piece").value();
        bool pieceView = HasNodes(piece);
        std::string stem = node.attribute("bind").value();
        if (stem.empty() && (part || control || pieceView || name.starts_with("__"))) stem = part ? "xx" + name.substr(2) : name.starts_with("__") ? name.substr(2) : name;
        if (!stem.empty()) {
            std::string suffix = Bind(view, node, stem, at);
            if (part) return Part(view, node, stem, suffix);
            if (pieceView) {
                headers.insert("views/" + templates[piece] + ".h");
                return AddView(view, stem, suffix, templates[piece]);
            }
        }
        for (const xml_node& child : node.children()) Walk(view, child, at + "/");
    }

    // Whether a piece has anything that a controller would want to reach.
    bool HasNodes(const std::string& piece) {
        if (!templates.contains(piece)) return false;
        auto known = hasNodes.find(piece);
        if (known != hasNodes.end()) return known->second;
        hasNodes[piece] = false;
        std::optional<std::string> plain = source.Expand(piece);
        pugi::xml_document document;
        if (!plain || !document.load_string(plain->c_str())) return false;
        ViewClass view{.name = "View"};
        std::set<std::string> before = headers;
        std::string written = text;
        Fill(view, document.document_element());
        headers = before;
        text = written;
        return hasNodes[piece] = !view.bound.empty();
    }

    // Adds the members of one node and returns what further ones end with: a name that comes again gets a suffix of its own.
    std::string Bind(ViewClass& view, const xml_node& node, const std::string& stem, const std::string& at) {
        for (const auto& [other, used] : view.bound)
            if (other == at) Problem(node, "there are two nodes " + at);
        view.bound.emplace_back(at, stem);
        std::string suffix = view.used.insert(stem).second ? "" : "_" + Md5Of(at).substr(0, 8);
        std::string transform = stem + "Transform" + suffix;
        view.members.push_back("Node* " + transform + " = nullptr;");
        view.binding.push_back("Find(root, \"" + at + "\", " + transform + ")");
        for (const std::string& component : ComponentsOf(node))
            for (const Word& word : words) {
                if (word.component != component) continue;
                std::string member = stem + WordFor(word, node);
                headers.insert(std::string(word.header));
                view.members.push_back("::" + component + "* " + member + suffix + " = nullptr;");
                view.binding.push_back("Take(" + transform + ", " + member + suffix + ")");
                if (component != "ScrollView") continue;
                std::string viewport = member + "Viewport" + suffix, content = member + "Content" + suffix;
                view.members.push_back("Node* " + viewport + " = nullptr;");
                view.members.push_back("Node* " + content + " = nullptr;");
                view.binding.push_back("(" + viewport + " = &" + member + suffix + "->Viewport(), " + content + " = " + member + suffix + "->Content(), true)");
            }
        return suffix;
    }

    static void AddView(ViewClass& view, const std::string& stem, const std::string& suffix, const std::string& type) {
        view.members.push_back("::" + type + " " + stem + "View" + suffix + ";");
        view.binding.push_back(stem + "View" + suffix + ".FindChildren(*" + stem + "Transform" + suffix + ", false)");
    }

    // Parts of one name share a class, so they must have the same nodes.
    void Part(ViewClass& view, const xml_node& node, const std::string& stem, const std::string& suffix) {
        std::string name = node.attribute("name").value(), plain = name.substr(2);
        plain.resize(plain.find_last_not_of("0123456789") + 1);
        ViewClass part{.name = view.name.substr(0, view.name.size() - 4) + plain + "View"};
        Fill(part, node);
        if (std::find(view.parts.begin(), view.parts.end(), part.name) == view.parts.end()) {
            view.parts.push_back(part.name);
            partBound[part.name] = part.bound;
            Emit(part);
        } else if (partBound[part.name] != part.bound) {
            Problem(node, name + " has other nodes than the parts before it");
        }
        AddView(view, stem, suffix, part.name);
    }

    void Emit(const ViewClass& view) {
        text += "\nclass " + view.name + " : public View {\npublic:\n";
        text += "    static constexpr const char* AssetPath4UIWindow = \"" + view.window + "\";\n";
        text += "    static constexpr const char* AssetPath4Template = \"" + view.path + "\";\n\n";
        for (const std::string& member : view.members) text += "    " + member + "\n";
        text += "\n    // False when the template lacks a node; the log names it.\n";
        text += "    [[nodiscard]] bool FindChildren(Node& root, bool resetPosition = true) {\n        Begin(root, resetPosition);\n        return ";
        for (size_t i = 0; i < view.binding.size(); ++i) text += (i ? " &&\n               " : "") + view.binding[i];
        if (view.binding.empty()) text += "true";
        text += ";\n    }\n";
        if (!view.path.empty()) {
            text += "\n    // A new tree of the template, a child of `parent`. False, and nothing is left of it, when it lacks a node.\n";
            text += "    [[nodiscard]] bool Make(Node* parent = nullptr) { return MakeTree(AssetPath4Template, parent) && (FindChildren(*transform, false) || DropTree()); }\n";
        }
        text += "};\n";
    }

    fs::path content, out;
    TemplateSource source;
    std::map<std::string, std::string> templates;   // path -> class
    std::map<std::string, bool> hasNodes;
    std::map<std::string, std::vector<std::pair<std::string, std::string>>> bound, partBound;
    std::set<std::string> headers;
    std::string text;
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
