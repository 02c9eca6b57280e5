// Checks for tables of any kind.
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

// For two columns whose entries belong together, such as rewards and their amounts: an entry without its counterpart is ignored.
template <class T>
void CheckPairs(TableReader& file, std::string_view name, const std::vector<T>& rows, std::vector<int> T::*first, std::vector<int> T::*second) {
    auto column = [](const T& row, const std::vector<int>& list) {
        return std::ranges::find_if(row.Columns(), [&](const Column& each) { return each.In(&row) == &list; })->name;
    };
    for (size_t i = 0; i < rows.size(); ++i) {
        const T& row = rows[i];
        if ((row.*first).size() == (row.*second).size()) continue;
        file.Ignore(fmt::format("{}[{}] needs as many entries in {} as in {}", name, i, column(row, row.*second), column(row, row.*first)));
    }
}

// The same for the conditions under which something is offered, and their values.
template <class T>
void CheckConditions(TableReader& file, std::string_view name, const std::vector<T>& rows) {
    CheckPairs(file, name, rows, &T::OpenType, &T::OpenTypeParam);
}
