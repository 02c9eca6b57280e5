// The base of every record of the save, and how records are stored.
//
//     struct StorageSpin : StorageBase {
//         SavedList<int> Id;                  // see Saved.h
//         Saved<bool> HaveFirst;
//         ColumnList Columns() const override;
//     };
//     COLUMNS(StorageSpin, Id, HaveFirst)     // in the source file; members are stored in this order
//
// New members go last, also in tests/game/save/FullSave.h. A member is stored under its name with the first letter lowered.
//
// A reference to a record may be kept for the whole run, also when the record leaves its list or map. When a save is loaded, records keep
// their address, except those in lists: they are made anew.
#pragma once

#include "engine/core/Columns.h"

class StorageBase {
public:
    StorageBase& operator=(StorageBase&&) = delete;
    virtual ~StorageBase() = default;

    virtual ColumnList Columns() const = 0;
    // Resets all members, also those of nested records: numbers to 0, texts and containers to empty. Counts as a change like any other.
    virtual void Clear();

    // Members that only a newer version of the game knows, as raw JSON: "a":1,"b":{}. They are written back, so that playing on a second
    // device with an older version does not delete them.
    std::string UnknownMembers;
};

template <class T>
concept SaveRecord = Record<T> && std::derived_from<T, StorageBase>;

// Fills a record that is new or cleared, without counting that as a change. Values of the wrong type are skipped: then it returns
// false, and the context names the first of them.
bool ReadSave(StorageBase& record, Json value, ReadContext& context);

// What to write for texts that are absent, not just empty.
enum class AbsentTexts { Null, LeftOut };
void WriteSave(const StorageBase& record, AbsentTexts absent, std::string& out);   // appends JSON

// ---- For the members of records.

void AppendSave(const StorageBase& record, std::string& out);
void AppendSave(const std::optional<std::string>& text, std::string& out);

template <SaveRecord T>
struct ColumnValue<T> {
    static bool Read(T& out, Json value, ReadContext& context) { return ReadSave(out, value, context); }
    static void Write(const T& record, std::string& out) { AppendSave(record, out); }
    static void Clear(T& record) { record.Clear(); }
};

// Reads one part of a save. An error is noted with its path, unless an earlier one was noted already; the caller goes on either way.
template <class Read>
bool ReadPart(ReadContext& context, std::string_view name, Read read) {
    std::string earlier = std::exchange(context.problem, {});
    bool good = read() || context.Fail(name);
    if (!earlier.empty()) context.problem = std::move(earlier);
    return good;
}
