#include "server/Stores.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"

#include <charconv>

static std::string NameOf(uint64_t id) { return fmt::format("{}.json", id); }

void StoreFiles::Load() {
    if (folder.empty()) return;
    Files::MakeFolders(folder);
    std::set<uint64_t> ids;           // in the order in which they were added; by name, 10 would come before 2
    for (const FileEntry& file : Files::List(folder)) {
        uint64_t id = 0;
        std::from_chars(file.name.data(), file.name.data() + file.name.size(), id);
        if (id && file.name == NameOf(id)) ids.insert(id);
    }
    for (uint64_t id : ids) {
        last = id;   // even if it can't be read: its file stays until somebody repairs it
        std::string path = folder + "/" + NameOf(id);
        auto text = Files::Read(path);
        if (text && Read(id, *text)) written[id] = *text;
        else Log::Error("{} cannot be read: the file stays as it is, and its number is not used again", path);
    }
    dirty.clear();
}

// A request may change several files. Their new contents are first collected in the folder "writing". Once that is renamed to "written",
// they will replace the old ones: if the server ends before that is done, the next one does it. They are synced, as some file systems would
// otherwise leave empty files after a power cut.
static bool MoveWritten(const std::string& folder) {
    bool moved = true;
    for (const FileEntry& file : Files::ListTree(folder + "/written")) {
        std::string place = folder + "/" + file.name;
        moved = Files::MakeFolders(place.substr(0, place.rfind('/'))) && Files::Rename(folder + "/written/" + file.name, place) && moved;
    }
    return moved && Files::Delete(folder + "/written");
}

Stores::Stores(std::string path) : folder(std::move(path)) {
    if (folder.empty()) return;
    Files::Delete(folder + "/writing");
    MoveWritten(folder);
}

bool Stores::Save() {
    struct Change {
        StoreFiles* store;
        uint64_t id;
        std::string text;
    };
    std::vector<Change> changes;
    bool saved = true;
    for (auto& [kind, store] : stores)
        for (uint64_t id : store->dirty) {
            if (folder.empty()) break;
            std::string text = store->Write(id), place = fmt::format("{}/writing/{}", folder, kind);
            if (auto before = store->written.find(id); before != store->written.end() && before->second == text) continue;
            saved = saved && Files::MakeFolders(place) && Files::Replace(place + "/" + NameOf(id), text, {.secret = true, .sync = true});
            changes.push_back({store.get(), id, std::move(text)});
        }
    if (!changes.empty()) {
        saved = saved && MoveWritten(folder) && Files::Rename(folder + "/writing", folder + "/written");
        if (saved) MoveWritten(folder);
        else Files::Delete(folder + "/writing");
    }
    for (auto& [store, id, text] : changes) {
        if (saved) store->written[id] = std::move(text);
        else if (auto before = store->written.find(id); before != store->written.end()) store->Read(id, before->second);
        else store->Remove(id);
    }
    for (auto& [kind, store] : stores) store->dirty.clear();
    return saved;
}
