// A map that keeps its entries in the order in which they were added.
#pragma once

#include <initializer_list>
#include <unordered_map>
#include <utility>
#include <vector>

// Pairs a vector of entries, which gives the order, with a hash map from each key to its position
// there. The two must agree, so a key must not be changed through an iterator. Adding or erasing
// can move entries, so don't hold pointers, references or iterators into the map across either.
template <class K, class V>
class OrderedMap {
public:
    using Entry = std::pair<K, V>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> list) {   // if a key occurs twice, the last value counts
        for (const Entry& entry : list) (*this)[entry.first] = entry.second;
    }

    V* Find(const K& key) {
        auto found = indices.find(key);
        return found == indices.end() ? nullptr : &entries[found->second].second;
    }
    const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    V Get(const K& key) const {                       // 0, empty or null when there is none
        const V* found = Find(key);
        return found ? *found : V();
    }
    V& operator[](const K& key) {
        // The size before the append is the new entry's position; a key that exists keeps its
        // place and value.
        auto [place, added] = indices.try_emplace(key, entries.size());
        if (added) entries.emplace_back(key, V());
        return entries[place->second].second;
    }
    bool Erase(const K& key) {
        auto found = indices.find(key);
        if (found == indices.end()) return false;
        entries.erase(entries.begin() + static_cast<std::ptrdiff_t>(found->second));
        indices.clear();
        // Entries behind the erased one have moved down: without b, the c of a, b, c is at 1, not
        // 2.
        for (size_t i = 0; i < entries.size(); ++i) indices[entries[i].first] = i;
        return true;
    }
    void Clear() {
        entries.clear();
        indices.clear();
    }
    size_t Size() const { return entries.size(); }
    bool Empty() const { return entries.empty(); }

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    // The same entries in another order are not equal.
    bool operator==(const OrderedMap& other) const { return entries == other.entries; }

private:
    std::vector<Entry> entries;
    std::unordered_map<K, size_t> indices;
};
