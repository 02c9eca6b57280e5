#include "engine/data/PreferenceFiles.h"

#include "engine/core/Log.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"

namespace {

constexpr std::string_view indexName = "index.json";
constexpr size_t longest = 4096;   // of the texts that stand in the index itself
constexpr WriteOptions safely{.secret = true, .sync = true};

}  // namespace

FileResult PreferenceFiles::Write(const Values& values) {
    if (!Files::Exists(folder)) {
        // The first time all of it is made aside: so an index that is missing was lost.
        PreferenceFiles first(folder + ".new");
        FileResult made = Files::MakeFolders(first.folder);
        if (made) made = first.Write(values);
        return made ? Files::Rename(first.folder, folder) : made;
    }
    std::set<std::string, std::less<>> used{std::string(indexName)};
    JsonWriter index;
    index.Object();
    for (const auto& [key, value] : values) {
        index.Key(key);
        if (!value.text) {
            index.Value(value.number);
            continue;
        }
        auto& [content, file] = *value.text;
        if (content.size() <= longest) {
            index.Value(content);
            continue;
        }
        if (file.empty() || !Files::Exists(folder + "/" + file)) {
            // The key stands in the file too, so that a lost index does not lose the text.
            std::string bytes = key + '\0' + content, name = Md5Of(bytes);
            if (FileResult written = Files::Replace(folder + "/" + name, bytes, safely); !written) return written;
            file = name;
        }
        index.Object().Key("file").Value(file).End();
        used.insert(file);
    }
    index.End();
    std::string path = folder + "/" + std::string(indexName);
    if (rescued && Files::Exists(path)) Files::PutAside(path);
    if (FileResult written = Files::Replace(path, index.Text(), safely); !written) return written;
    for (const FileEntry& file : Files::List(folder)) {
        if (used.contains(file.name) || Files::IsPutAside(file.name)) continue;
        bool known = !rescued || rescued->contains(file.name);
        known ? Files::Delete(folder + "/" + file.name) : Files::PutAside(folder + "/" + file.name);
    }
    rescued.reset();
    return {};
}

PreferenceFiles::Values PreferenceFiles::Read() {
    Values values;
    if (!Files::Exists(folder) || ReadIndex(values)) return values;
    // What is short is lost, also where it seems to be there: it need not belong to these texts.
    Log::Error("The preferences are damaged, only long texts are left");
    rescued.emplace();
    values.clear();
    std::vector<FileEntry> left = Files::List(folder);
    std::ranges::stable_sort(left, std::greater(), &FileEntry::time);   // of several texts of one key the newest holds
    for (const FileEntry& file : left)
        if (ReadText(file.name, values)) rescued->insert(file.name);
    return values;
}

bool PreferenceFiles::ReadIndex(Values& values) {
    auto document = JsonDocument::Parse(Files::Read(folder + "/" + std::string(indexName)).value_or(""));
    if (!document || !document->Root().IsObject()) return false;
    for (size_t i = 0; i < document->Root().Size(); ++i) {
        auto [name, value] = document->Root().At(i);
        std::string key(name), file(value["file"].Text());
        if (value.IsNumber()) values[key].number = value.Number();
        else if (value.IsText()) values[key].text = std::make_shared<Text>(Text{std::string(value.Text()), {}});
        else if (file.empty() || !Files::Exists(folder + "/" + file)) return false;
        else if (!ReadText(file, values)) {
            Log::Error("The preference {} is damaged, and put aside in {}", key, folder);
            Files::PutAside(folder + "/" + file);   // somebody may still get something out of it
        }
    }
    return true;
}

bool PreferenceFiles::ReadText(const std::string& file, Values& values) const {
    std::optional<std::string> bytes = Files::Read(folder + "/" + file);
    if (!bytes || Md5Of(*bytes) != file) return false;
    size_t end = bytes->find('\0');
    values.try_emplace(bytes->substr(0, end), Value{std::make_shared<Text>(Text{bytes->substr(end + 1), file})});
    return true;
}
