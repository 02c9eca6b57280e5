/*
 * Turns XML into trees of nodes in two stages. The text is first parsed into a Blueprint, which
 * holds a node's own settings, its components with the columns to set, and its children; it is
 * kept by path, so that further trees need no parsing. Making a tree then creates all nodes and
 * unfinished components, reads the fields into them, and finally finishes the tree under its
 * parent. Unknown names are logged while the blueprint is read, but the value of a column is only
 * checked when a tree is made, and so each time.
 */
#include "engine/ui/Template.h"

#include "engine/core/Ascii.h"
#include "engine/core/Log.h"
#include "engine/data/Assets.h"

#include <pugixml.hpp>

#include <cstring>
#include <ranges>

namespace {

struct Kind {
    std::string_view name;
    std::vector<const char*> components;
};

// The order within a list counts: attributes are looked up from the last component back, so a
// column that both Image and Button had would be set in Button.
const std::vector<Kind> kinds = {
    {"node", {}},
    {"canvas", {"Canvas"}},
    {"group", {"CanvasGroup"}},
    {"mask", {"Mask"}},
    {"image", {"Image"}},
    {"texture", {"Texture"}},
    {"label", {"Label"}},
    {"button", {"Image", "Button"}},
    {"toggle", {"Image", "Toggle"}},
    {"toggles", {"ToggleGroup"}},
    {"slider", {"Image", "Slider"}},
    {"scrollbar", {"Image", "ScrollBar"}},
    {"scroll", {"Mask", "ScrollView"}},
    {"input", {"Image", "InputField"}},
    {"row", {"Row"}},
    {"column", {"Column"}},
    {"grid", {"Grid"}},
    {"animator", {"Animator"}},
    {"clip", {"Clip"}},
    {"figure", {"Figure"}},
    {"particles", {"Particles"}},
    {"sound", {"SoundSource"}},
    {"film", {"Film"}},
};

// Reads "top left", "wide top", "fill" or numbers as low and high corner.
bool Anchor(std::string_view text, Vec2& low, Vec2& high) {
    float n[4];
    // Four numbers are two corners, two are one point for both.
    if (ReadNumbers(text, n, 4)) {
        low = {n[0], n[1]};
        high = {n[2], n[3]};
        return true;
    }
    if (ReadNumbers(text, n, 2)) {
        low = high = {n[0], n[1]};
        return true;
    }
    // Each word changes only its own axis, and what no word mentions stays in the middle: "wide
    // top" gives 0 1 and 1 1, "top" alone gives 0.5 1 for both corners.
    low = high = {0.5f, 0.5f};
    while (!text.empty()) {
        size_t end = std::min(text.find(' '), text.size());
        std::string_view word = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        if (word == "left") low.x = high.x = 0;
        else if (word == "right") low.x = high.x = 1;
        else if (word == "bottom") low.y = high.y = 0;
        else if (word == "top") low.y = high.y = 1;
        else if (word != "fill" && word != "wide" && word != "tall" && word != "center" && !word.empty()) return false;
        if (word == "fill" || word == "wide") {
            low.x = 0;
            high.x = 1;
        }
        if (word == "fill" || word == "tall") {
            low.y = 0;
            high.y = 1;
        }
    }
    return true;
}

}  // namespace

// An empty list, as for "node", is a known kind without components, so callers have to compare
// with null. The pointer stays valid, as the table is never changed.
const std::vector<const char*>* Templates::ComponentsOf(std::string_view kind) {
    auto found = std::find_if(kinds.begin(), kinds.end(), [&](const Kind& each) { return each.name == kind; });
    return found == kinds.end() ? nullptr : &found->components;
}

// One node as parsed. Trees are made from it without changing it, so one blueprint serves any
// number of them.
struct Templates::Blueprint {
    struct Field {
        const Column* column;
        // The attribute's text, not yet converted: names in it can only be looked up in a finished
        // tree.
        JsonDocument value;
    };
    struct Part {
        ComponentRegistry::Make make;
        bool enabled = true;
        std::vector<Field> fields;
    };

    std::string name, tag, place;   // place: for messages
    Vec2 anchorLow{0.5f, 0.5f}, anchorHigh{0.5f, 0.5f}, pivot{0.5f, 0.5f}, size, at, scale{1, 1};
    Vec2 insetLow, insetHigh;
    float turn = 0;
    // The flag inset tells a given inset of zeros from none at all.
    bool active = true, shown = true, mirrored = false, inset = false;
    std::vector<Part> parts;
    std::vector<Blueprint> children;

    void Read(const pugi::xml_node& xml, const std::string& above);
    void ReadPart(const pugi::xml_node& xml, Part& part);
    bool ReadOwn(std::string_view attribute, std::string_view value);
    void AddPart(const char* component);
    void ReadField(std::span<Part> among, std::string_view owner, const pugi::xml_attribute& attribute);
    void Make(Node& node, std::vector<std::pair<Component*, const Part*>>& made) const;

    template <class... Args>
    void Fault(fmt::format_string<Args...> pattern, Args&&... args) const {
        // Only logs, so the caller goes on with the rest of the template.
        Log::Error("{}: {}", place, fmt::format(pattern, std::forward<Args>(args)...));
    }
};

// Columns() is virtual, so a component is made just to be asked, and destroyed at once. It has no
// node then, so Columns() must not use Owner().
static ColumnList ColumnsOf(ComponentRegistry::Make make) { return std::unique_ptr<Component>(make())->Columns(); }

// The pointer is kept in blueprints, long after the component that was asked is gone. The columns
// must therefore live in storage that belongs to no single component.
static const Column* FindColumn(ComponentRegistry::Make make, std::string_view name) {
    for (const Column& column : ColumnsOf(make))
        if (EqualIgnoringCase(column.name, name)) return &column;
    return nullptr;
}

// Equal values share one document: few values in templates are new.
static JsonDocument AsText(std::string_view value) {
    // Column readers take JSON, so the attribute is wrapped as a JSON string, whatever the
    // column's type; the reader has to convert it.
    static PerRun<std::unordered_map<std::string, JsonDocument>> known;
    auto [text, isNew] = known->try_emplace(std::string(value));
    if (isNew) {
        std::string json;
        AppendJson(json, value);
        text->second = *JsonDocument::Parse(json);
    }
    return text->second;
}

void Templates::Blueprint::AddPart(const char* component) {
    // An unknown name adds no part, which Read notices by the number of parts.
    if (ComponentRegistry::Make make = ComponentRegistry::Find(component)) parts.push_back({make, true, {}});
    else Fault("unknown component {0}: no source file says COMPONENT({0})", component);
}

// False means that the value cannot be read, which Read then logs with the attribute's name.
bool Templates::Blueprint::ReadOwn(std::string_view attribute, std::string_view value) {
    float n[4];
    auto truth = [&](bool& out) {
        // Also writes when it fails: active="yes" is reported and leaves the node inactive.
        out = value == "1" || value == "true";
        return out || value == "0" || value == "false";
    };
    auto pair = [&](Vec2& out) {
        // One number counts for both directions: scale="1.2" is 1.2 1.2.
        if (ReadNumbers(value, n, 2)) out = {n[0], n[1]};
        else if (ReadNumbers(value, n, 1)) out = {n[0], n[0]};
        else return false;
        return true;
    };
    // The pivot is passed to Anchor as both corners at once, which suits words and numbers that
    // name a single point: "top left" gives 0 1.
    if (attribute == "tag") tag = value;
    else if (attribute == "active") return truth(active);
    else if (attribute == "shown") return truth(shown);
    else if (attribute == "mirrored") return truth(mirrored);
    else if (attribute == "anchor") return Anchor(value, anchorLow, anchorHigh);
    else if (attribute == "pivot") return Anchor(value, pivot, pivot);
    else if (attribute == "size") return pair(size);
    else if (attribute == "at") return pair(at);
    else if (attribute == "scale") return pair(scale);
    else if (attribute == "turn") return ReadNumbers(value, &turn, 1);
    else if (attribute == "inset") {
        if (ReadNumbers(value, n, 1)) n[1] = n[2] = n[3] = n[0];
        else if (!ReadNumbers(value, n, 4)) return false;
        inset = true;
        insetLow = {n[0], n[1]};
        // The upper offsets point inwards, hence the signs: "10 20 30 40" becomes 10 20 and -30
        // -40.
        insetHigh = {-n[2], -n[3]};
    } else return false;
    return true;
}

// Sets the field in the last of these parts that has it: the color of an <input> is its text's, not its picture's.
void Templates::Blueprint::ReadField(std::span<Part> among, std::string_view owner, const pugi::xml_attribute& attribute) {
    for (Part& part : std::views::reverse(among))
        if (const Column* column = FindColumn(part.make, attribute.name())) return part.fields.push_back({column, AsText(attribute.value())});
    // No part has it, so the message lists every column there is to choose from.
    std::string fields;
    for (const Part& part : among)
        for (const Column& column : ColumnsOf(part.make)) fields += fmt::format(" {}", column.name);
    Fault("unknown attribute \"{1}\": {0} has{2}", owner, attribute.name(), fields.empty() ? " none of its own" : fields);
}

void Templates::Blueprint::ReadPart(const pugi::xml_node& xml, Part& part) {
    for (const pugi::xml_attribute& attribute : xml.attributes()) {
        // This is the component's own switch, not a column, so it is taken out before the columns
        // are searched.
        if (EqualIgnoringCase(attribute.name(), "enabled")) part.enabled = attribute.as_bool();
        else ReadField({&part, 1}, xml.name(), attribute);
    }
}

void Templates::Blueprint::Read(const pugi::xml_node& xml, const std::string& above) {
    // Must name the same attributes as ReadOwn. One that is missing here is looked for among the
    // columns; one that is missing there is logged as unreadable.
    static constexpr std::string_view own[] = {"tag", "active", "shown", "mirrored", "anchor", "pivot", "size", "at", "scale", "turn", "inset"};
    name = xml.attribute("name").value();
    place = above + (name.empty() ? xml.name() : name);
    auto* components = Templates::ComponentsOf(xml.name());
    // A node of unknown kind is still made, with its children. Only its column attributes are
    // dropped, without further messages.
    if (!components) Fault("unknown kind of node \"{}\"", xml.name());
    else
        for (const char* component : *components) AddPart(component);

    // Runs before the children are read, while parts holds just the components of the kind itself.
    // An attribute of the node therefore never reaches a component that is added by an element
    // inside it.
    for (const pugi::xml_attribute& attribute : xml.attributes()) {
        std::string_view key = attribute.name();
        // The name has been read above; the other two are neither settings nor columns, and would
        // be logged as unknown.
        if (key == "name" || key == "bind" || key == "piece") continue;
        if (std::find(std::begin(own), std::end(own), key) == std::end(own)) {
            if (components) ReadField(parts, xml.name(), attribute);
        } else if (!ReadOwn(key, attribute.value())) {
            Fault("{}=\"{}\" cannot be read", key, attribute.value());
        }
    }
    for (const pugi::xml_node& child : xml.children()) {
        // Text between the elements is passed over.
        if (child.type() != pugi::node_element) continue;
        if (std::isupper(static_cast<unsigned char>(child.name()[0]))) {
            size_t before = parts.size();
            AddPart(child.name());
            // If nothing was added, the last part would be a different component, or there would
            // be none.
            if (parts.size() > before) ReadPart(child, parts.back());
        } else {
            children.emplace_back().Read(child, place + "/");
        }
    }
}

void Templates::Blueprint::Make(Node& node, std::vector<std::pair<Component*, const Part*>>& made) const {
    node.SetTag(tag);
    node.SetActive(active);
    node.SetShown(shown);
    node.SetPivot(pivot);
    node.SetAnchors(anchorLow, anchorHigh);
    node.SetSizeDelta(size);
    node.SetAnchored(at);
    if (inset) node.SetOffsets(insetLow, insetHigh);
    node.SetScale(scale);
    node.SetRotation(turn);
    node.SetMirrored(mirrored);
    // Parents come before their children in this list, and the components of a node stay in order.
    // It points into the blueprint, which must outlive it.
    for (const Part& part : parts) made.emplace_back(&node.AddUnfinished(part.make), &part);
    for (const Blueprint& child : children) child.Make(node.Make(child.name), made);
}

Templates::Templates() = default;
Templates::~Templates() = default;

std::shared_ptr<const Templates::Blueprint> Templates::Read(const std::string& path, std::string_view text) {
    pugi::xml_document document;
    pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) {
        std::string_view before = text.substr(0, static_cast<size_t>(result.offset));
        Log::Error("Template {}, line {}: {}", path, std::count(before.begin(), before.end(), '\n') + 1, result.description());
        return nullptr;
    }
    auto blueprint = std::make_shared<Blueprint>();
    blueprint->Read(document.document_element(), "Template " + path + ": ");
    return blueprint;
}

std::shared_ptr<const Templates::Blueprint> Templates::Find(const std::string& path) {
    // What is known comes first, so a template from Add hides a packed one until it is forgotten.
    if (auto found = known.Find(path)) return *found;
    AssetRef asset = Assets::Instance().Find(path, AssetKind::Template);
    if (!asset) return nullptr;
    return known.Keep(path, Read(path, asset->First()));
}

// Reads the template if it isn't known yet, so this can log its faults. One whose XML cannot be
// parsed counts as missing.
bool Templates::Has(const std::string& path) { return Find(path) != nullptr; }
void Templates::Add(const std::string& path, const std::string& xml) { known.Keep(path, Read(path, xml)); }
void Templates::Forget(const std::string& path) { known.Forget(path); }

Node* Templates::Make(const std::string& path, Node* parent) {
    // Holding this pointer keeps the blueprint alive while the list below points into it, even if
    // the path is replaced or forgotten meanwhile.
    std::shared_ptr<const Blueprint> blueprint = Find(path);
    if (!blueprint) {
        Log::Error("There is no template \"{}\"", path);
        return nullptr;
    }
    Node& root = Node::MakeDetached(blueprint->name);
    std::vector<std::pair<Component*, const Blueprint::Part*>> made;
    blueprint->Make(root, made);
    // Fields are read when the whole tree has been made, since they may name any node of it.
    // The nearest node of that name counts, since a tree may contain the same piece several times.
    ReadContext context;
    // The node whose field is being read; the search below starts there, so it must be set before
    // each component's fields.
    Node* asking = nullptr;
    context.find = [&](std::string_view name) -> Object* {
        // Goes up from the asking node to the root and no further. If two rows each hold a "Text",
        // a component in the second row finds its own, since its row is reached before the parent
        // of both.
        for (Node* at = asking; at; at = at == &root ? nullptr : at->Parent()) {
            if (at->Name() == name) return at;
            if (Node* found = at->Find(name)) return found;
            if (Node* found = at->FindBelow(name)) return found;
        }
        return nullptr;
    };
    for (auto [component, part] : made) {
        component->SetEnabled(part->enabled);
        asking = &component->Owner();
        for (const Blueprint::Field& field : part->fields) {
            // The context is shared by all fields; an old problem would otherwise show up in the
            // message for a later one.
            context.problem.clear();
            // The cast yields the start of the whole object, which can differ from the Component
            // pointer when a class has several bases, as ScrollView does. A field that fails is
            // logged, and the others are still read.
            if (!field.column->type->read(field.column->In(dynamic_cast<void*>(component)), field.value.Root(), context))
                Log::Error("Template {}: {}: {}=\"{}\" {}", path, component->Owner().Path(), field.column->name,
                           field.value.Root().Text(), context.problem);
        }
    }
    // Comes last, so that the tree gets its parent only when all fields have been read.
    root.FinishCreation(parent);
    return &root;
}
