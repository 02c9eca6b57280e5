#pragma once

#include <algorithm>

// The first row of a table whose member has this value; null when there is none:
//
//     const ComboConfig* combo = FindRow(tables.ComboConfigs, 3, &ComboConfig::Id);
template <class Rows, class Value, class Member>
auto* FindRow(Rows& rows, const Value& value, Member member) {
    auto found = std::ranges::find(rows, value, member);
    return found == std::ranges::end(rows) ? nullptr : &*found;
}
