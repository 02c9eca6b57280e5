#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

// A date and a time of day, without a time zone.
struct DateTime {
    int year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;

    // From and to milliseconds since 1970-01-01 00:00. Parts beyond their range carry over: day 32 is fine.
    static DateTime FromMilliseconds(int64_t milliseconds);
    int64_t ToMilliseconds() const;

    DateTime Midnight() const { return {year, month, day}; }
    DateTime AddDays(int days) const { return FromMilliseconds(ToMilliseconds() + days * int64_t{86'400'000}); }

    // "yyyy-MM-dd HH:mm:ss", "m:ss", "HH:mm:ss.fff"; other characters are copied.
    std::string Text(std::string_view pattern) const;

    auto operator<=>(const DateTime&) const = default;
};
