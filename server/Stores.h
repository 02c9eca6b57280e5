// The server's records, of several kinds. A new kind only needs a struct:
//
//     struct Guild {
//         static constexpr const char* Folder = "guilds";
//         uint64_t id = 0;                              // assigned by the store, from 1
//         std::string name;
//         std::vector<GuildMember> members;             // a protobuf message may be a member, too
//         ColumnList Columns() const;                   // COLUMNS(Guild, id, name, members) in the source file
//     };
//
//     Store<Guild>& guilds = visit.stores.Of<Guild>();
//     guilds.Add().name = request.name();
//     Guild* found = guilds.First([&](const Guild& each) { return each.name == request.name(); });
//
// Each record is a file of its own, named by its id, that can be read and repaired by hand. What a later server has added to it stays there.
#pragma once

#include "engine/core/Columns.h"
#include "proto/Messages.h"

#include <list>
#include <map>
#include <set>

template <std::derived_from<google::protobuf::Message> T>
struct ColumnValue<T> {
    static bool Read(T& out, Json value, ReadContext& context) {
        return ReadMessageJson(value.Write(), out) || context.Fail("is not an object");
    }
    static void Write(const T& member, std::string& out) { out += WriteMessageJson(member); }
};

// The files of one kind of record.
class StoreFiles {
public:
    virtual ~StoreFiles() = default;

protected:
    void Load(const std::string& folder, std::string_view kind);   // `folder`: that of all stores

    virtual bool Read(uint64_t id, const std::string& text) = 0;   // makes the record, or restores it
    virtual std::string Write(uint64_t id) = 0;
    virtual void Remove(uint64_t id) = 0;

    // Takes out the members that a later server has written, and returns them as JSON: ",\"luck\":3". If a column is missing, all stay: then a
    // name is misspelt.
    static std::string TakeAdded(JsonDocument& record, ColumnList columns);

    std::set<uint64_t> dirty;                 // ids of records that callers may have changed
    std::map<uint64_t, std::string> later;    // what TakeAdded has returned, by id
    uint64_t last = 0;                        // the highest id ever assigned

private:
    friend class Stores;
    std::map<uint64_t, std::string> written;  // contents of the files, by id
};

// Pointers to records stay valid until the request has been answered.
template <class Record>
class Store : public StoreFiles {
public:
    explicit Store(const std::string& folder) { Load(folder, Record::Folder); }

    Record& Add() {
        Record& made = records.emplace_back();
        made.id = ++last;
        dirty.insert(made.id);
        return made;
    }
    Record* Find(uint64_t id) {
        return First([id](const Record& each) { return each.id == id; });
    }
    template <class Predicate>
    Record* First(Predicate matches) {
        auto found = std::ranges::find_if(records, [&](const Record& each) { return matches(each); });
        if (found == records.end()) return nullptr;
        dirty.insert(found->id);
        return &*found;
    }

    // To read all records: for (const Guild& each : guilds)
    auto begin() const { return records.begin(); }
    auto end() const { return records.end(); }

private:
    bool Read(uint64_t id, const std::string& text) override {
        auto document = JsonDocument::Parse(text);
        ReadContext context;
        Record read;
        std::string added = document ? TakeAdded(*document, read.Columns()) : "";
        if (!document || !ReadRecord(read, document->Root(), context) || read.id != id) return false;
        if (!context.unknown.empty()) return false;   // the next change would drop it from the file
        later[id] = std::move(added);
        Record* old = Find(id);
        (old ? *old : records.emplace_back()) = std::move(read);
        return true;
    }
    std::string Write(uint64_t id) override {
        std::string text;
        WriteRecord(*Find(id), text);
        return text.insert(text.size() - 1, later[id]);
    }
    void Remove(uint64_t id) override {
        records.remove_if([id](const Record& each) { return each.id == id; });
    }

    std::list<Record> records;
};

class Stores {
public:
    explicit Stores(std::string folder);   // if empty, the records are only in memory

    template <class Record>
    Store<Record>& Of() {
        auto& store = stores[Record::Folder];
        if (!store) store = std::make_unique<Store<Record>>(folder);
        return static_cast<Store<Record>&>(*store);
    }

    // Writes all changes since the last call, or none: if that fails, it undoes them and returns false.
    bool Save();

private:
    struct Change;
    bool Write(const std::vector<Change>& changes) const;
    bool FinishWritten() const;

    std::string folder;
    std::map<std::string_view, std::unique_ptr<StoreFiles>> stores;
};
