// What the server keeps: records of several kinds. A new kind is a struct and nothing else:
//
//     struct Guild {
//         static constexpr const char* Folder = "guilds";
//         uint64_t id = 0;                              // given by the store, from 1
//         std::string name;
//         std::vector<GuildMember> members;             // a message may be a member, too
//         ColumnList Columns() const;                   // COLUMNS(Guild, id, name, members) in the source file
//     };
//
//     Store<Guild>& guilds = visit.stores.Of<Guild>();
//     guilds.Add().name = request.name();
//     Guild* found = guilds.First([&](const Guild& each) { return each.name == request.name(); });
//
// Each record is a file of its own, named by its number, that a person can read and mend.
#pragma once

#include "engine/data/Columns.h"
#include "proto/Messages.h"

#include <list>
#include <map>
#include <set>

template <std::derived_from<google::protobuf::Message> T>
struct ColumnValue<T> {
    static bool Read(T& out, Json value, ReadContext& context) {
        return ReadMessageJson(value.Write(), out) || context.Fail("is no message");
    }
    static void Write(const T& member, std::string& out) { out += WriteMessageJson(member); }
};

// The files of one kind.
class StoreFiles {
public:
    virtual ~StoreFiles() = default;

protected:
    explicit StoreFiles(std::string folder) : folder(std::move(folder)) {}
    void Load();

    virtual bool Read(uint64_t id, const std::string& text) = 0;   // makes the record, or puts it back as it was
    virtual std::string Write(uint64_t id) = 0;
    virtual void Remove(uint64_t id) = 0;

    std::set<uint64_t> lent;                  // somebody may have changed them
    uint64_t last = 0;                        // the highest number that was ever given

private:
    friend class Stores;
    bool Prepare();                           // what was changed lies beside its place,
    bool Finish(bool prepared);               // and takes it, or is undone
    std::string Path(uint64_t id) const;

    std::string folder;                       // empty: nothing outlives the server
    std::map<uint64_t, std::string> written;  // as the records stand on the disk
    std::map<uint64_t, std::string> changed;
};

// The records stay where they are until the answer is done.
template <class Record>
class Store : public StoreFiles {
public:
    explicit Store(std::string folder) : StoreFiles(std::move(folder)) { Load(); }

    Record& Add() {
        Record& made = records.emplace_back();
        made.id = ++last;
        lent.insert(made.id);
        return made;
    }
    Record* Find(uint64_t id) {
        return First([id](const Record& each) { return each.id == id; });
    }
    template <class Is>
    Record* First(Is is) {
        auto found = std::ranges::find_if(records, [&](const Record& each) { return is(each); });
        if (found == records.end()) return nullptr;
        lent.insert(found->id);
        return &*found;
    }

    // To look at all: for (const Guild& each : guilds)
    auto begin() const { return records.begin(); }
    auto end() const { return records.end(); }

private:
    bool Read(uint64_t id, const std::string& text) override {
        auto document = JsonDocument::Parse(text);
        ReadContext context;
        Record read;
        if (!document || !ReadRecord(read, document->Root(), context) || read.id != id) return false;
        if (!context.unknown.empty()) return false;   // it would be gone from the file with the next change
        Record* old = Find(id);
        (old ? *old : records.emplace_back()) = std::move(read);
        return true;
    }
    std::string Write(uint64_t id) override {
        std::string text;
        WriteRecord(*Find(id), text);
        return text;
    }
    void Remove(uint64_t id) override {
        records.remove_if([id](const Record& each) { return each.id == id; });
    }

    std::list<Record> records;
};

class Stores {
public:
    explicit Stores(std::string folder) : folder(std::move(folder)) {}

    template <class Record>
    Store<Record>& Of() {
        auto& store = stores[Record::Folder];
        if (!store) store = std::make_unique<Store<Record>>(folder.empty() ? "" : folder + "/" + Record::Folder);
        return static_cast<Store<Record>&>(*store);
    }

    // Writes what has changed since the last time. False when that failed: then everything is as it was.
    bool Save();

private:
    std::string folder;
    std::map<std::string_view, std::unique_ptr<StoreFiles>> stores;
};
