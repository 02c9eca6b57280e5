#include "tools/pack/Members.h"

#include "engine/data/Files.h"

// Names in the outermost object with their lines. The parser keeps neither lines nor duplicate names.
static std::vector<std::pair<std::string_view, int>> NameLines(std::string_view text) {
    std::vector<std::pair<std::string_view, int>> names;
    int line = 1, depth = 0;
    bool expectName = false;
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        if (c == '\n') ++line;
        if (c == '{' || c == '[') expectName = ++depth == 1;
        if (c == '}' || c == ']') --depth;
        if (c == ',') expectName = depth == 1;
        if (c != '"') continue;
        size_t from = i + 1;
        for (++i; i < text.size() && text[i] != '"'; ++i)
            if (text[i] == '\\') ++i;
        if (std::exchange(expectName, false)) names.emplace_back(text.substr(from, i - from), line);
    }
    return names;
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

void Members::Add(const std::string& root, const std::string& file, Faults& faults) {
    std::string text = Files::Read(root + "/" + file).value_or("");
    std::string problem;
    auto document = JsonDocument::Parse(text, &problem);
    if (!document) return faults.AddJson(file, problem);
    if (!document->Root().IsObject()) return faults.Add({file}, "must be an object { }");
    documents.push_back(*document);
    for (auto [view, line] : NameLines(text)) {
        std::string name(view);
        Place place{file, line};
        if (name == "about") continue;
        if (const Member* other = Find(name)) {
            faults.Add(place, fmt::format("\"{}\" already exists: {}:{}", name, other->place.file, other->place.line));
        } else if (Json value = (*document)[name]) {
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
