// Finding rows of tables, and records of any list, without a word about iterators:
//
//     const ComboConfig* combo = FindRow(tables.ComboConfigs, 3, &ComboConfig::Id);
//     const ShopConfig* cheap = FindRow(tables.ShopConfigs, [](const ShopConfig& row) { return row.Price < 1; });
#pragma once

#include <algorithm>
#include <vector>

// The first one that fits; null when there is none.
template <class Rows, class Value, class Member>
auto* FindRow(Rows& rows, const Value& value, Member member) {
    auto found = std::ranges::find(rows, value, member);
    return found == std::ranges::end(rows) ? nullptr : &*found;
}
template <class Rows, class Test>
auto* FindRow(Rows& rows, Test fits) {
    auto found = std::ranges::find_if(rows, fits);
    return found == std::ranges::end(rows) ? nullptr : &*found;
}

// For tables in which a later row takes the place of an earlier one.
template <class Row, class Test>
const Row* LastRow(const std::vector<Row>& rows, Test fits) {
    auto found = std::find_if(rows.rbegin(), rows.rend(), fits);
    return found == rows.rend() ? nullptr : &*found;
}

// All that fit, in their order.
template <class Row, class Test>
std::vector<const Row*> AllRows(const std::vector<Row>& rows, Test fits) {
    std::vector<const Row*> found;
    for (const Row& row : rows)
        if (fits(row)) found.push_back(&row);
    return found;
}
