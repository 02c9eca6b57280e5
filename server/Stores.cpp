#include "server/Stores.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"

#include <charconv>

std::string StoreFiles::Path(uint64_t id) const { return fmt::format("{}/{}.json", folder, id); }

void StoreFiles::Load() {
    if (folder.empty()) return;
    Files::MakeFolders(folder);
    std::set<uint64_t> ids;           // in the order in which they were added; by name, 10 would come before 2
    for (const FileEntry& file : Files::List(folder)) {
        uint64_t id = 0;
        std::from_chars(file.name.data(), file.name.data() + file.name.size(), id);
        if (id && file.name == fmt::format("{}.json", id)) ids.insert(id);
    }
    for (uint64_t id : ids) {
        last = id;   // even if it can't be read: its file stays until somebody repairs it
        auto text = Files::Read(Path(id));
        if (text && Read(id, *text)) written[id] = *text;
        else Log::Error("{} cannot be read: the file stays as it is, and its number is not used again", Path(id));
    }
    dirty.clear();
}

bool StoreFiles::Prepare() {
    bool prepared = true;
    if (folder.empty()) dirty.clear();
    for (uint64_t id : std::exchange(dirty, {})) {
        std::string text = Write(id);
        if (auto before = written.find(id); before != written.end() && before->second == text) continue;
        // Some file systems, such as XFS, would otherwise leave an empty file after a power cut.
        prepared = prepared && Files::Replace(Path(id) + ".new", text, {.secret = true, .sync = true});
        changed[id] = std::move(text);
    }
    return prepared;
}

bool StoreFiles::Finish(bool prepared) {
    bool finished = prepared;
    for (auto& [id, text] : std::exchange(changed, {})) {
        if (prepared && Files::Rename(Path(id) + ".new", Path(id))) {
            written[id] = text;
            continue;
        }
        finished = false;
        Files::Delete(Path(id) + ".new");
        if (auto before = written.find(id); before != written.end()) Read(id, before->second);
        else Remove(id);
    }
    dirty.clear();
    return finished;
}

bool Stores::Save() {
    bool saved = true;
    for (auto& [name, store] : stores) saved = store->Prepare() && saved;
    bool prepared = saved;
    for (auto& [name, store] : stores) saved = store->Finish(prepared) && saved;
    return saved;
}
