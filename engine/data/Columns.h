// One list of members for each record; readers, writers, clearing and copying all go by it.
//
//     struct ShopConfig { int Id = 0; std::string Name; int Price = 0; ColumnList Columns() const; };
//     COLUMNS(ShopConfig, Id, Name, Price)      // in the source file
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class Json;
class Object;

// What a reader goes by, and what it reports.
struct ReadContext {
    bool lenient = true;       // tables and templates: any ASCII case, "5" = 5, 1 = true. Saves are exact.
    std::string problem;       // the first fault, with the path of the member that has it
    std::function<Object*(std::string_view)> find;   // the node that a template field names
};

// From the parts of a source tree to the same parts of its copy.
using CopyMap = std::unordered_map<const Object*, Object*>;

// How one kind of member is treated.
struct ColumnType {
    bool (*read)(void* member, const Json& value, ReadContext& context);
    void (*write)(const void* member, std::string& out);      // appends JSON
    void (*clear)(void* member);                              // as constructed
    void (*copy)(void* to, const void* from);
    void (*point)(void* member, const CopyMap& copies) = nullptr;   // handles only: from the source's parts to the copy's
};

struct Column {
    std::string_view name;
    uint32_t offset;
    const ColumnType* type;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

using ColumnList = std::span<const Column>;

// Specialise it for a new kind of member: `static const ColumnType type;`.
template <class T>
struct ColumnTypeOf;

std::vector<std::string_view> ColumnNames(std::string_view names);   // "Id, Name" -> Id, Name

template <class Record, class... Members>
ColumnList ListOf(const Record* record, const char* names, const Members&... members) {
    static const std::vector<Column> columns = [&] {
        std::vector<std::string_view> each = ColumnNames(names);
        std::vector<Column> made;
        auto base = reinterpret_cast<const char*>(record);
        ((made.push_back({each[made.size()], static_cast<uint32_t>(reinterpret_cast<const char*>(&members) - base),
                          &ColumnTypeOf<Members>::type})),
         ...);
        return made;
    }();
    return columns;
}

#define COLUMNS(Record, ...) \
    ColumnList Record::Columns() const { return ListOf(this, #__VA_ARGS__, __VA_ARGS__); }
