#pragma once

#include "game/config/TableReader.h"

#include <unordered_map>

// Fails if a row is a part of itself, directly or through its parts. `partsOf` gives the keys of a row's parts.
template <class T, class Key, class PartsOf>
void CheckParts(TableReader& file, std::string_view name, const std::vector<T>& rows, Key T::*key, PartsOf partsOf) {
    std::unordered_map<Key, const T*> left;
    for (const T& row : rows) left.try_emplace(row.*key, &row);
    auto ready = [&](const auto& entry) {
        return std::ranges::none_of(partsOf(*entry.second), [&](const Key& part) { return left.contains(part); });
    };
    while (std::erase_if(left, ready)) {}
    if (!left.empty()) file.Fail(fmt::format("{} {} refers to itself", name, left.begin()->first));
}
