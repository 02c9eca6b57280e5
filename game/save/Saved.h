// The members that save records are made of. Each change raises the save's version, so that it is written within a second and
// later sent to the server:
//
//     cook.Energy -= 1;
//     cook.ClaimedActivationStage.Add(stage);
//     cook.UpgradeData.MapUpgradeData.GetOrAdd("3").FailCount = 0;
#pragma once

#include "game/core/Capped.h"
#include "game/save/StorageBase.h"

// How soon a change must be stored.
enum class Save : uint8_t {
    Later,
    Now,      // written in the next frame
    Upload,   // written in the next frame, and sent to the server as soon as possible
};

// How the members of records report to the save manager.
class SaveReport {
public:
    static void Changed(Save when);
    static void Removing();      // this one and the next only log a reminder that saved data is being deleted or reordered
    static void Reordering();
};

template <class T, Save When = Save::Later>
class Saved {
public:
    Saved() = default;
    Saved(const Saved&) = delete;

    T Get() const { return value; }
    operator T() const { return value; }

    Saved& operator=(const Saved& other) { return *this = other.value; }
    Saved& operator=(T changed) {
        if (value == changed) return *this;
        value = changed;
        SaveReport::Changed(When);
        return *this;
    }
    Saved& operator+=(T more) { return *this = CappedSum(value, more); }
    Saved& operator-=(T less) { return *this = CappedDifference(value, less); }
    Saved& operator++() { return *this += 1; }
    Saved& operator--() { return *this -= 1; }

private:
    friend struct ColumnValue<Saved>;
    T value{};
};

// A text may be absent. It then reads as empty, but counts as a different value.
template <Save When>
class Saved<std::string, When> {
public:
    Saved() = default;
    Saved(const Saved&) = delete;

    const std::string& Get() const {
        static const std::string none;
        return value ? *value : none;
    }
    operator const std::string&() const { return Get(); }
    const std::string* operator->() const { return &Get(); }
    bool operator==(std::string_view text) const { return Get() == text; }

    Saved& operator=(const Saved& other) { return *this = other.value; }
    Saved& operator=(std::optional<std::string> changed) {
        if (value == changed) return *this;
        value = std::move(changed);
        SaveReport::Changed(When);
        return *this;
    }

private:
    friend struct ColumnValue<Saved>;
    std::optional<std::string> value = std::string();
};

// A list of numbers, booleans or texts. An index out of range throws, as std::vector::at does.
template <class T, Save When = Save::Later>
class SavedList {
public:
    SavedList& operator=(SavedList&&) = delete;
    size_t Size() const { return items.size(); }
    bool Empty() const { return items.empty(); }
    T operator[](size_t index) const { return items.at(index); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }
    bool Contains(const T& item) const { return std::find(begin(), end(), item) != end(); }
    template <class Make>
    auto ConvertAll(Make make) const {
        std::vector<std::invoke_result_t<Make, const T&>> made;
        for (const T& item : items) made.push_back(make(item));
        return made;
    }

    void Set(size_t index, T item) {
        if (items.at(index) == item) return;
        items[index] = std::move(item);
        SaveReport::Changed(When);
    }
    void Add(T item) {
        items.push_back(std::move(item));
        SaveReport::Changed(When);
    }
    void AddRange(const std::vector<T>& more) { InsertRange(Size(), more); }
    void Insert(size_t index, T item) { InsertRange(index, {std::move(item)}); }
    void InsertRange(size_t index, const std::vector<T>& more) {
        items.insert(At(index), more.begin(), more.end());
        SaveReport::Changed(When);
    }

    bool Remove(const T& item) {   // only the first equal item
        SaveReport::Removing();
        SaveReport::Changed(When);
        auto found = std::find(items.begin(), items.end(), item);
        if (found == items.end()) return false;
        items.erase(found);
        return true;
    }
    template <class Test>
    size_t RemoveAll(Test test) {
        SaveReport::Removing();
        SaveReport::Changed(When);
        return std::erase_if(items, test);
    }
    void RemoveAt(size_t index) { RemoveRange(index, 1); }
    void RemoveRange(size_t index, size_t count) {
        SaveReport::Removing();
        items.erase(At(index), At(index + count));
        SaveReport::Changed(When);
    }
    void Clear() {
        SaveReport::Removing();
        ColumnValue<SavedList>::Clear(*this);
    }

    void Reverse() {
        SaveReport::Reordering();
        std::reverse(items.begin(), items.end());
        SaveReport::Changed(When);
    }
    template <class Less>
    void Sort(Less less) {
        SaveReport::Reordering();
        std::sort(items.begin(), items.end(), less);
        SaveReport::Changed(When);
    }

private:
    friend struct ColumnValue<SavedList>;
    auto At(size_t index) {
        if (index != items.size()) static_cast<void>(items.at(index));
        return items.begin() + static_cast<std::ptrdiff_t>(index);
    }
    std::vector<T> items;
};

// A list of records: for (StorageFurniture* each : list)
template <SaveRecord T, Save When>
class SavedList<T, When> {
public:
    SavedList& operator=(SavedList&&) = delete;
    size_t Size() const { return items.size(); }
    bool Empty() const { return items.empty(); }
    T& operator[](size_t index) const { return *items.at(index); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

    // Appends an empty record for the caller to fill.
    T& Add() {
        T& added = Make();
        SaveReport::Changed(When);
        return added;
    }
    bool Remove(const T& record) {
        return RemoveAll([&](const T& each) { return &each == &record; }) > 0;
    }
    template <class Test>
    size_t RemoveAll(Test test) {
        SaveReport::Removing();
        SaveReport::Changed(When);
        return std::erase_if(items, [&](const T* each) { return test(*each); });
    }
    void RemoveAt(size_t index) { Remove(*items.at(index)); }
    void RemoveRange(size_t index, size_t count) {
        SaveReport::Removing();
        size_t end = std::min(index + count, items.size());
        if (index < end) items.erase(items.begin() + static_cast<std::ptrdiff_t>(index), items.begin() + static_cast<std::ptrdiff_t>(end));
        SaveReport::Changed(When);
    }
    // Inserts an empty record at `index` for the caller to fill.
    T& Insert(size_t index) {
        T& added = Make();
        std::rotate(items.begin() + static_cast<std::ptrdiff_t>(std::min(index, items.size() - 1)), items.end() - 1, items.end());
        SaveReport::Changed(When);
        return added;
    }
    void Reverse() {
        SaveReport::Reordering();
        std::reverse(items.begin(), items.end());
        SaveReport::Changed(When);
    }
    template <class Less>
    void Sort(Less less) {
        SaveReport::Reordering();
        std::sort(items.begin(), items.end(), [&](const T* a, const T* b) { return less(*a, *b); });
        SaveReport::Changed(When);
    }
    void Clear() {
        SaveReport::Removing();
        ColumnValue<SavedList>::Clear(*this);
    }

private:
    friend struct ColumnValue<SavedList>;
    T& Make() {
        made.push_back(std::make_unique<T>());
        items.push_back(made.back().get());
        return *items.back();
    }
    std::vector<T*> items;
    std::vector<std::unique_ptr<T>> made;   // includes removed records: other code may still hold references to them
};

// Numbers, booleans or texts by key, in the order in which the keys were added: for (auto& [key, value] : map)
template <class K, class V, Save When = Save::Later>
class SavedMap {
public:
    SavedMap& operator=(SavedMap&&) = delete;
    size_t Size() const { return entries.Size(); }
    bool Empty() const { return entries.Empty(); }
    bool Contains(const K& key) const { return entries.Find(key); }
    V Get(const K& key, V otherwise = {}) const {
        const V* found = entries.Find(key);
        return found ? *found : otherwise;
    }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    void Set(const K& key, V value) {
        V* found = entries.Find(key);
        if (found && *found == value) return;
        entries[key] = std::move(value);
        SaveReport::Changed(When);
    }
    void Add(const K& key, V more) { Set(key, CappedSum(Get(key), more)); }
    bool Remove(const K& key) {
        SaveReport::Removing();
        SaveReport::Changed(When);
        return entries.Erase(key);
    }
    void Clear() {
        SaveReport::Removing();
        ColumnValue<SavedMap>::Clear(*this);
    }

private:
    friend struct ColumnValue<SavedMap>;
    OrderedMap<K, V> entries;
};

// Records by key, in the order in which the keys were added: for (auto& [key, record] : map), where `record` is a pointer.
template <class K, SaveRecord V, Save When>
class SavedMap<K, V, When> {
public:
    SavedMap& operator=(SavedMap&&) = delete;
    size_t Size() const { return entries.Size(); }
    bool Empty() const { return entries.Empty(); }
    bool Contains(const K& key) const { return entries.Find(key); }
    V* Find(const K& key) const {
        V* const* found = entries.Find(key);
        return found ? *found : nullptr;
    }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    V& GetOrAdd(const K& key) {
        if (V* found = Find(key)) return *found;
        V& added = Make(key);
        SaveReport::Changed(When);
        return added;
    }
    bool Remove(const K& key) {
        SaveReport::Removing();
        SaveReport::Changed(When);
        return entries.Erase(key);
    }
    void Clear() {
        SaveReport::Removing();
        ColumnValue<SavedMap>::Clear(*this);
    }

private:
    friend struct ColumnValue<SavedMap>;
    V& Make(const K& key) {
        std::unique_ptr<StorageBase>& record = made[key];
        if (record) record->Clear();
        else record = std::make_unique<V>();
        return *(entries[key] = static_cast<V*>(record.get()));
    }
    OrderedMap<K, V*> entries;
    // Includes removed records. If a key is added again, for instance because a save is loaded, it gets the same object, so that
    // references to it stay valid.
    std::unordered_map<K, std::unique_ptr<StorageBase>> made;
};

// ---- How the members are stored

// Limits signed numbers to half the range of their type. No real value is that large, so anything beyond is corrupt; and code that
// adds to saved numbers or compares them need not worry about overflow.
template <class T>
bool ReadClamped(T& out, Json value, ReadContext& context) {
    if (!ColumnValue<T>::Read(out, value, context)) return false;
    if constexpr (std::signed_integral<T>) out = std::clamp<T>(out, std::numeric_limits<T>::min() / 2, std::numeric_limits<T>::max() / 2);
    return true;
}

template <class T, Save When>
struct ColumnValue<Saved<T, When>> {
    static bool Read(Saved<T, When>& out, Json value, ReadContext& context) { return ReadClamped(out.value, value, context); }
    static void Write(const Saved<T, When>& member, std::string& out) { ColumnValue<T>::Write(member.value, out); }
    static void Clear(Saved<T, When>& member) { member = T{}; }
};

template <Save When>
struct ColumnValue<Saved<std::string, When>> {
    static bool Read(Saved<std::string, When>& out, Json value, ReadContext& context) {
        std::string text;
        if (!ColumnValue<std::string>::Read(text, value, context)) return false;
        out.value = std::move(text);
        return true;
    }
    static void Write(const Saved<std::string, When>& member, std::string& out) { AppendSave(member.value, out); }
    static void Clear(Saved<std::string, When>& member) { member = std::string(); }
};

template <class T, Save When>
struct ColumnValue<SavedList<T, When>> {
    using List = SavedList<T, When>;

    static bool Read(List& out, Json value, ReadContext& context) {
        if (!value.IsList()) return context.Fail("is not a list");
        bool good = true;
        for (size_t i = 0; i < value.Size(); ++i) {
            // An unreadable item still takes up its place, since some lists are matched with others by index.
            good &= ReadPart(context, "[" + std::to_string(i) + "]", [&] {
                if constexpr (SaveRecord<T>) return ReadSave(out.Make(), value[i], context);
                else {
                    T item{};
                    bool read = ReadClamped(item, value[i], context);
                    out.items.push_back(std::move(item));
                    return read;
                }
            });
        }
        return good;
    }
    static void Write(const List& member, std::string& out) {
        out += '[';
        for (size_t i = 0; i < member.Size(); ++i) {
            if (i) out += ',';
            ColumnValue<T>::Write(member[i], out);
        }
        out += ']';
    }
    static void Clear(List& member) {
        member.items.clear();
        SaveReport::Changed(When);
    }
};

template <class K, class V, Save When>
struct ColumnValue<SavedMap<K, V, When>> {
    using Map = SavedMap<K, V, When>;

    static bool Read(Map& out, Json value, ReadContext& context) {
        if (!value.IsObject()) return context.Fail("is not an object");
        bool good = true;
        for (size_t i = 0; i < value.Size(); ++i) {
            auto [name, member] = value.At(i);
            good &= ReadPart(context, name, [&] {
                K key{};
                if (!ReadKey(key, name)) return context.Fail("is not a valid key");
                if constexpr (SaveRecord<V>) return ReadSave(out.Make(key), member, context);
                else {
                    V item{};
                    if (!ReadClamped(item, member, context)) return false;
                    out.entries[key] = std::move(item);
                    return true;
                }
            });
        }
        return good;
    }
    static void Write(const Map& member, std::string& out) {
        out += '{';
        bool comma = false;
        for (auto& [key, value] : member) {
            if (std::exchange(comma, true)) out += ',';
            if constexpr (std::is_integral_v<K>) AppendJson(out, std::to_string(key));
            else AppendJson(out, key);
            out += ':';
            if constexpr (SaveRecord<V>) AppendSave(*value, out);
            else ColumnValue<V>::Write(value, out);
        }
        out += '}';
    }
    static void Clear(Map& member) {
        member.entries.Clear();
        SaveReport::Changed(When);
    }
};

template <class T, Save When>
struct fmt::formatter<Saved<T, When>> : fmt::formatter<T> {
    template <class Context>
    auto format(const Saved<T, When>& member, Context& context) const { return fmt::formatter<T>::format(member.Get(), context); }
};
