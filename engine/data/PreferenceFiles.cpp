#include "engine/data/PreferenceFiles.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"

namespace {

constexpr std::string_view indexName = "index.json";
constexpr size_t longest = 4096;   // bytes of a text in the index; longer ones get their own file
constexpr WriteOptions safely{.secret = true, .sync = true};

}  // namespace

FileResult PreferenceFiles::Write(const Values& values) {
    if (!Files::Exists(folder)) {
        // The first time, everything is written aside, and then renamed. So a missing index means damage.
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
            // The file contains the key, too, so that the text survives the loss of the index.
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
        if (known) Files::Delete(folder + "/" + file.name);
        else Files::PutAside(folder + "/" + file.name);
    }
    rescued.reset();
    return {};
}

PreferenceFiles::Values PreferenceFiles::Read() {
    Values values;
    if (!Files::Exists(folder) || ReadIndex(values)) return values;
    // All short values are dropped, even readable ones: they may not belong to these long texts.
    Log::Error("The preferences are damaged: only long texts could be recovered");
    rescued.emplace();
    values.clear();
    std::vector<FileEntry> left = Files::List(folder);
    std::ranges::stable_sort(left, std::greater(), &FileEntry::time);   // if a key has several texts, the newest counts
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
            Log::Error("The preference {} is damaged: its file was put aside in {}", key, folder);
            Files::PutAside(folder + "/" + file);   // someone may still be able to recover a part of it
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
