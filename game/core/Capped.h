// Sums that don't overflow, but stop at the type's limits: saves, remote tables and the server may hold any number.
#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <limits>

template <std::integral T>
constexpr T CappedSum(T a, T b) {
    T sum{};
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    return b > 0 ? std::numeric_limits<T>::max() : std::numeric_limits<T>::min();
}

template <std::integral T>
constexpr T CappedDifference(T a, T b) {
    T rest{};
    if (!__builtin_sub_overflow(a, b, &rest)) return rest;
    return b > 0 ? std::numeric_limits<T>::min() : std::numeric_limits<T>::max();
}

// For times in seconds: the result can be turned into milliseconds, and two of these be added or subtracted.
constexpr int64_t CappedSeconds(uint64_t time) {
    return static_cast<int64_t>(std::min<uint64_t>(time, std::numeric_limits<int64_t>::max() / 2000));
}
