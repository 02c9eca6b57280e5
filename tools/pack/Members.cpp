#include "tools/pack/Members.h"

#include "engine/data/Files.h"

#include <set>

// Names in the outermost object with their lines. The parser keeps neither lines nor duplicate names, so a name that an inner object has
// twice is reported here: one of its values would be lost.
static std::vector<std::pair<std::string_view, int>> NameLines(std::string_view text, const std::string& file, Faults& faults) {
    struct Open {
        bool object;
        std::set<std::string_view> names;
    };
    std::vector<Open> open;
    std::vector<std::pair<std::string_view, int>> outermost;
    int line = 1;
    bool expectName = false;
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        if (c == '\n') ++line;
        if (c == '{' || c == '[') open.push_back({c == '{', {}});
        if (c == '}' || c == ']') open.pop_back();
        if (c == '{' || c == '[' || c == ',') expectName = open.back().object;
        if (c != '"') continue;
        size_t from = i + 1;
        for (++i; i < text.size() && text[i] != '"'; ++i)
            if (text[i] == '\\') ++i;
        if (!std::exchange(expectName, false)) continue;
        std::string_view name = text.substr(from, i - from);
        if (open.size() == 1) outermost.emplace_back(name, line);
        else if (!open.back().names.insert(name).second) faults.Add({file, line}, fmt::format("an object has \"{}\" twice", name));
    }
    return outermost;
}

Members Members::Read(const std::string& root, const std::string& path, Faults& faults) {
    Members all;
    if (path.ends_with(".json")) {
        all.Add(root, path, faults);
        return all;
    }
    for (const FileEntry& file : Files::List(root + "/" + path)) {
        if (file.name.starts_with('.')) continue;
        std::string name = path + "/" + file.name;
        if (file.name.ends_with(".json")) all.Add(root, name, faults);
        else faults.Add({name}, "only .json files can be joined");
    }
    return all;
}

// What a member stands for: itself, or a member of another file.
Json Members::Follow(const std::string& root, const Place& place, Json value, Faults& faults) {
    std::string source(value["from"].Text());
    size_t name = source.find(".json:");
    if (name == source.npos || value.Size() != 1) return value;
    name += 6;
    auto other = JsonDocument::Parse(Files::Read(root + "/" + source.substr(0, name - 1)).value_or(""));
    Json found = other ? (*other)[source.substr(name)] : Json();
    if (found) documents.push_back(*other);
    else faults.Add(place, fmt::format("there is no {}", source));
    return found;
}

void Members::Add(const std::string& root, const std::string& file, Faults& faults) {
    std::string text = Files::Read(root + "/" + file).value_or("");
    std::string problem;
    auto document = JsonDocument::Parse(text, &problem);
    if (!document) return faults.AddJson(file, problem);
    if (!document->Root().IsObject()) return faults.Add({file}, "must be an object { }");
    documents.push_back(*document);
    for (auto [view, line] : NameLines(text, file, faults)) {
        std::string name(view);
        Place place{file, line};
        if (name == "about") continue;
        if (const Member* other = Find(name)) {
            faults.Add(place, fmt::format("\"{}\" already exists: {}:{}", name, other->place.file, other->place.line));
        } else if (Json value = (*document)[name]) {
            value = Follow(root, place, value, faults);
            if (!value) continue;
            byName[name] = members.size();
            members.push_back({name, value, place});
        } else {
            faults.Add(place, fmt::format("\"{}\": names cannot contain \\", name));
        }
    }
}

const Member* Members::Find(const std::string& name) const {
    auto found = byName.find(name);
    return found == byName.end() ? nullptr : &members[found->second];
}

std::string Members::Write() const {
    JsonWriter writer;
    writer.Object();
    for (const Member& member : members) writer.Key(member.name).Raw(member.value.Write());
    return writer.End().Take();
}
