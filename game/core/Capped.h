// Sums that don't overflow, but stop at the type's limits: saves, remote tables and the server may hold any number.
#pragma once

#include <concepts>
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
