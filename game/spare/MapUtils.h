#pragma once

#include "engine/core/OrderedMap.h"

#include <optional>

namespace CommonUtils {

// Adds the entries of `second` whose keys `first` lacks.
template <class K, class V>
void Merge(OrderedMap<K, V>& first, const OrderedMap<K, V>& second) {
    for (auto& [key, value] : second)
        if (!first.Find(key)) first[key] = value;
}

}  // namespace CommonUtils

namespace DictionaryExtensions {

// The last key that has this value.
template <class K, class V>
std::optional<K> FindKeyByValue(const OrderedMap<K, V>& map, const V& value) {
    std::optional<K> found;
    for (auto& [key, each] : map)
        if (each == value) found = key;
    return found;
}

template <class K, class V>
bool RemoveByValue(OrderedMap<K, V>& map, const V& value) {
    std::optional<K> key = FindKeyByValue(map, value);
    return key && map.Erase(*key);
}

}  // namespace DictionaryExtensions
