// Each record lists its members once; reading, writing, clearing and copying all use that list.
//
//     struct ShopConfig { int Id = 0; std::string Name; int Price = 0; ColumnList Columns() const; };
//     COLUMNS(ShopConfig, Id, Name, Price)      // in the source file
//
// A member may be a number, bool, text, enumeration, Vec2, Color, another record, std::optional, std::vector, OrderedMap
// or a Ref to a node or component. For other types, specialise ColumnValue.
#pragma once

#include "engine/core/Json.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Ref.h"

#include <charconv>
#include <functional>
#include <span>
#include <vector>

struct Vec2;
struct Color;

// How to read a record, and what was found wrong in it.
struct ReadContext {
    bool lenient = true;       // for tables and templates: names in any ASCII case, "5" = 5, 1 = true. False for saves.
    std::string problem;       // the first fault, with the path of the member that has it
    std::string unknown;       // the first member that has no column; only set if lenient
    std::function<Object*(std::string_view)> find;   // finds a template's node by name, for Refs

    bool Fail(std::string_view what);   // adds it to `problem` and returns false
};

// Maps the nodes and components of a copied tree to their copies.
using CopyMap = std::unordered_map<const Object*, Object*>;

// How to handle members of one type.
struct ColumnType {
    bool (*read)(void* member, Json value, ReadContext& context);
    void (*write)(const void* member, std::string& out);      // appends JSON
    void (*clear)(void* member);                              // makes it empty, false or 0
    void (*copy)(void* to, const void* from);
    void (*redirect)(void* member, const CopyMap& copies);    // Refs only: from the copied tree to its copy
};

struct Column {
    std::string_view name;
    uint32_t offset;
    const ColumnType* type;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

using ColumnList = std::span<const Column>;

template <class T>
concept Record = requires(const T& record) {
    { record.Columns() } -> std::convertible_to<ColumnList>;
};

// Members that are missing or null in the JSON keep their values; unknown ones are ignored. Reading stops at the first fault, which
// the context names. Unless the context is lenient, lists and maps keep their entries, and what is read is added.
bool ReadColumns(ColumnList columns, void* record, Json value, ReadContext& context);
void WriteColumns(ColumnList columns, const void* record, std::string& out);

template <Record T>
bool ReadRecord(T& record, Json value, ReadContext& context) { return ReadColumns(record.Columns(), &record, value, context); }
template <Record T>
void WriteRecord(const T& record, std::string& out) { WriteColumns(record.Columns(), &record, out); }

// ---- How each type is read and written. What can't be read leaves `out` as it was; a record may be read in part.

template <class T>
struct ColumnValue;

// The words that templates and tables may use for an enumeration's values, in the order of the values.
template <class T>
struct ColumnWords {
    static constexpr std::span<const std::string_view> words{};
};
bool ReadWord(int64_t& out, Json value, ReadContext& context, std::span<const std::string_view> words);   // also takes numbers

bool ReadInteger(int64_t& out, Json value, ReadContext& context, int64_t least, int64_t most);
bool ReadNumber(double& out, Json value, ReadContext& context);
bool ReadBool(bool& out, Json value, ReadContext& context);
// Exactly `count` numbers with blanks between them; false if there are more or fewer, or anything else.
bool ReadNumbers(std::string_view text, float* out, int count);

template <class T>
    requires std::is_arithmetic_v<T> || std::is_enum_v<T>
struct ColumnValue<T> {
    static bool Read(T& out, Json value, ReadContext& context) {
        if constexpr (std::is_same_v<T, bool>) return ReadBool(out, value, context);
        else if constexpr (std::is_same_v<T, uint64_t>) {
            uint64_t whole = value.Unsigned();
            if (!value.IsNumber() || value.Unsigned(1) != whole) return context.Fail("is not a whole number of 0 or more");
            out = whole;
            return true;
        } else if constexpr (std::is_floating_point_v<T>) {
            double number = 0;
            if (!ReadNumber(number, value, context)) return false;
            out = static_cast<T>(number);
            return true;
        } else {
            int64_t number = 0;
            if constexpr (std::is_enum_v<T>) {
                if (!ReadWord(number, value, context, ColumnWords<T>::words)) return false;
            } else {
                auto least = static_cast<int64_t>(std::numeric_limits<T>::min()), most = static_cast<int64_t>(std::numeric_limits<T>::max());
                if (!ReadInteger(number, value, context, least, most)) return false;
            }
            out = static_cast<T>(number);
            return true;
        }
    }
    static void Write(const T& member, std::string& out) {
        if constexpr (std::is_enum_v<T>) AppendJson(out, static_cast<int>(member));
        else if constexpr (std::is_same_v<T, bool> || std::is_floating_point_v<T> || std::is_same_v<T, uint64_t>) AppendJson(out, member);
        else AppendJson(out, static_cast<int64_t>(member));
    }
};

template <>
struct ColumnValue<std::string> {
    static bool Read(std::string& out, Json value, ReadContext& context);
    static void Write(const std::string& member, std::string& out) { AppendJson(out, member); }
};

template <>
struct ColumnValue<Vec2> {   // "12 -5", 3 for both, or [12,-5]
    static bool Read(Vec2& out, Json value, ReadContext& context);
    static void Write(const Vec2& member, std::string& out);
};

template <>
struct ColumnValue<Color> {   // "#ff8800" or "#ff880080"
    static bool Read(Color& out, Json value, ReadContext& context);
    static void Write(const Color& member, std::string& out);
};

template <Record T>
struct ColumnValue<T> {
    static bool Read(T& out, Json value, ReadContext& context) { return ReadRecord(out, value, context); }
    static void Write(const T& member, std::string& out) { WriteRecord(member, out); }
};

template <class T>
struct ColumnValue<std::optional<T>> {
    static bool Read(std::optional<T>& out, Json value, ReadContext& context) {
        if (value.IsNull()) {
            out.reset();
            return true;
        }
        T read{};
        if (!ColumnValue<T>::Read(read, value, context)) return false;
        out = std::move(read);
        return true;
    }
    static void Write(const std::optional<T>& member, std::string& out) {
        if (member) ColumnValue<T>::Write(*member, out);
        else out += "null";
    }
};

template <class T>
struct ColumnValue<std::vector<T>> {
    static bool Read(std::vector<T>& out, Json value, ReadContext& context) {
        if (!value.IsList()) return context.Fail("is not a list");
        std::vector<T> read;
        for (size_t i = 0; i < value.Size(); ++i) {
            T each{};
            if (!ColumnValue<T>::Read(each, value[i], context)) return context.Fail("[" + std::to_string(i) + "]");
            read.push_back(std::move(each));
        }
        if (context.lenient) out.clear();
        std::move(read.begin(), read.end(), std::back_inserter(out));
        return true;
    }
    static void Write(const std::vector<T>& member, std::string& out) {
        out += '[';
        for (size_t i = 0; i < member.size(); ++i) {
            if (i) out += ',';
            ColumnValue<T>::Write(member[i], out);
        }
        out += ']';
    }
};

bool ReadKey(std::string& key, std::string_view name);
template <class K>
    requires std::is_integral_v<K>
bool ReadKey(K& key, std::string_view name) {
    const char* end = name.data() + name.size();
    auto [read, error] = std::from_chars(name.data(), end, key);
    return error == std::errc() && read == end;
}

template <class K, class V>
struct ColumnValue<OrderedMap<K, V>> {
    static bool Read(OrderedMap<K, V>& out, Json value, ReadContext& context) {
        if (!value.IsObject()) return context.Fail("is not an object");
        OrderedMap<K, V> read;
        for (size_t i = 0; i < value.Size(); ++i) {
            auto [name, each] = value.At(i);
            K key{};
            if (!ReadKey(key, name)) return context.Fail("has an invalid key");
            V made{};
            if (!ColumnValue<V>::Read(made, each, context)) return context.Fail(name);
            read[key] = std::move(made);
        }
        if (context.lenient) out.Clear();
        for (auto& [key, each] : read) out[key] = std::move(each);
        return true;
    }
    static void Write(const OrderedMap<K, V>& member, std::string& out) {
        out += '{';
        bool comma = false;
        for (auto& [key, each] : member) {
            if (std::exchange(comma, true)) out += ',';
            if constexpr (std::is_integral_v<K>) AppendJson(out, std::to_string(key));
            else AppendJson(out, key);
            out += ':';
            ColumnValue<V>::Write(each, out);
        }
        out += '}';
    }
};

// A Ref is written as the name of a node in the same template; for a component, that node's first one of its class is meant.
template <class T>
struct ColumnValue<Ref<T>> {
    static bool Read(Ref<T>& out, Json value, ReadContext& context) {
        Object* found = context.find && value.IsText() ? context.find(value.Text()) : nullptr;
        if (!found) return context.Fail("is not a node of this template");
        out = Cast(found);
        return static_cast<bool>(out) || context.Fail("names a node without the right component");
    }
    static void Write(const Ref<T>&, std::string& out) { out += "null"; }
    static void Redirect(Ref<T>& member, const CopyMap& copies) {
        auto copy = copies.find(member.Get());
        if (copy != copies.end()) member = dynamic_cast<T*>(copy->second);
    }

private:
    static T* Cast(Object* found);   // defined in Node.h
};

template <class T>
struct ColumnTypeOf {
    static constexpr ColumnType type{
        [](void* member, Json value, ReadContext& context) { return ColumnValue<T>::Read(*static_cast<T*>(member), value, context); },
        [](const void* member, std::string& out) { ColumnValue<T>::Write(*static_cast<const T*>(member), out); },
        [](void* member) {
            if constexpr (requires(T& value) { ColumnValue<T>::Clear(value); }) ColumnValue<T>::Clear(*static_cast<T*>(member));
            else *static_cast<T*>(member) = T{};
        },
        [](void* to, const void* from) {
            if constexpr (std::is_copy_assignable_v<T>) *static_cast<T*>(to) = *static_cast<const T*>(from);
        },
        [](void* member, const CopyMap& copies) {
            if constexpr (requires(T& value) { ColumnValue<T>::Redirect(value, copies); })
                ColumnValue<T>::Redirect(*static_cast<T*>(member), copies);
        }};
};

std::vector<std::string_view> ColumnNames(std::string_view names);   // "Id, Name" -> Id, Name

// For a member whose column has another name, because existing data uses that name:
//     COLUMNS(StorageGallery, CardsDict, StoredAs(LotteryCount, "LottryCount"))
template <class Member>
const Member& StoredAs(const Member& member, std::string_view) { return member; }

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
