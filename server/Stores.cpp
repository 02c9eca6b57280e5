#include "server/Stores.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"

#include <charconv>

// A request may change several files. Either all of its changes count or none, whenever the server is killed or the power fails:
//
//     writing/players/1.json      all new contents are first collected here, where nobody reads them
//     written/players/1.json      then the folder gets this name: from now on the changes count
//     players/1.json              at last, each file replaces the old one
//
// If the server ends before the last step is done, the next one goes on with it. If the disk refuses it, each Save tries again before it
// writes anything else, and Load prefers what is still in "written" to the old file.

static std::string NameOf(uint64_t id) { return fmt::format("{}.json", id); }

void StoreFiles::Load(const std::string& folder, std::string_view kind) {
    if (folder.empty()) return;
    std::map<uint64_t, std::string> paths;   // in the order in which the records were added; by name, 10 would come before 2
    for (const char* place : {"", "written/"}) {
        const std::string files = fmt::format("{}/{}{}", folder, place, kind);
        for (const FileEntry& file : Files::List(files)) {
            uint64_t id = 0;
            std::from_chars(file.name.data(), file.name.data() + file.name.size(), id);
            if (id && file.name == NameOf(id)) paths[id] = files + "/" + file.name;
        }
    }
    for (const auto& [id, path] : paths) {
        last = id;   // even if it can't be read: its file stays until somebody repairs it
        auto text = Files::Read(path);
        if (text && Read(id, *text)) written[id] = *text;
        else Log::Error("{} cannot be read: the file stays as it is, and its number is not used again", path);
    }
    dirty.clear();
}

std::string StoreFiles::TakeAdded(JsonDocument& record, ColumnList columns) {
    const Json all = record.Root();
    if (!std::ranges::all_of(columns, [all](const Column& column) { return static_cast<bool>(all[column.name]); })) return "";
    std::string known, added;
    for (size_t i = 0; i < all.Size(); ++i) {
        Json::Member member = all.At(i);
        std::string& part = std::ranges::count(columns, member.name, &Column::name) ? known : added;
        part += ',';
        AppendJson(part, member.name);
        part += ':' + member.value.Write();
    }
    if (!added.empty()) record = JsonDocument::Parse('{' + known.substr(1) + '}').value();
    return added;
}

Stores::Stores(std::string path) : folder(std::move(path)) {
    if (folder.empty()) return;
    Files::MakeFolders(folder);
    FinishWritten();
}

struct Stores::Change {
    std::string_view kind;
    StoreFiles* store;
    uint64_t id;
    std::string text;
};

bool Stores::Save() {
    std::vector<Change> changes;
    for (auto& [kind, store] : stores)
        for (uint64_t id : store->dirty) {
            if (folder.empty()) break;
            std::string text = store->Write(id);
            auto before = store->written.find(id);
            if (before == store->written.end() || before->second != text) changes.push_back({kind, store.get(), id, std::move(text)});
        }
    bool saved = changes.empty() || Write(changes);
    for (auto& [kind, store, id, text] : changes) {
        if (saved) store->written[id] = std::move(text);
        else if (auto before = store->written.find(id); before != store->written.end()) store->Read(id, before->second);
        else store->Remove(id);
    }
    for (auto& [kind, store] : stores) store->dirty.clear();
    return saved;
}

bool Stores::Write(const std::vector<Change>& changes) const {
    const std::string writing = folder + "/writing";
    bool ready = FinishWritten() && Files::Delete(writing);   // what a failed request has left there must not count with this one
    for (const Change& each : changes) {
        std::string place = fmt::format("{}/{}", writing, each.kind), file = place + "/" + NameOf(each.id);
        ready = ready && Files::MakeFolders(place) && Files::Replace(file, each.text, {.secret = true}) && Files::Sync(file);
    }
    if (!ready || !Files::Rename(writing, folder + "/written")) {
        Files::Delete(writing);   // the disk may be full
        return false;
    }
    Files::Sync(folder);   // otherwise a power cut could still undo the new name
    FinishWritten();
    return true;
}

// Moves the files in "written" to their places.
bool Stores::FinishWritten() const {
    const std::string written = folder + "/written";
    bool moved = true;
    for (const FileEntry& file : Files::ListTree(written)) {
        std::string place = folder + "/" + file.name;
        moved = Files::MakeFolders(place.substr(0, place.rfind('/'))) && Files::Rename(written + "/" + file.name, place) && moved;
    }
    return moved && Files::Delete(written);
}
