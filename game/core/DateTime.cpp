/*
 * Converts between milliseconds and calendar parts, and writes a date by a pattern. Both
 * conversions split the time into whole days, left to the chrono calendar, and a rest within the
 * day.
 */
#include "game/core/DateTime.h"

#include <fmt/format.h>

#include <chrono>

namespace {
constexpr int64_t dayLength = 86'400'000;
}

DateTime DateTime::FromMilliseconds(int64_t milliseconds) {
    using namespace std::chrono;
    // Division rounds towards zero, so times before 1970 need one day less: -1 gives day -1 and a
    // rest of 86,399,999, the last millisecond of 1969.
    int64_t days = milliseconds / dayLength - (milliseconds % dayLength < 0);
    int rest = static_cast<int>(milliseconds - days * dayLength);
    year_month_day date{sys_days{std::chrono::days{days}}};
    return {int(date.year()), int(unsigned(date.month())), int(unsigned(date.day())),
            rest / 3'600'000, rest / 60'000 % 60, rest / 1000 % 60, rest % 1000};
}

int64_t DateTime::ToMilliseconds() const {
    using namespace std::chrono;
    // Months are added to January and days to the first of the month, so both carry over: month 14
    // of 2023 is February 2024.
    sys_days first = (std::chrono::year{year} / January + months{month - 1}) / 1;
    int64_t days = first.time_since_epoch().count() + day - 1;
    return days * dayLength + hour * int64_t{3'600'000} + minute * int64_t{60'000} + second * int64_t{1000} + millisecond;
}

std::string DateTime::Text(std::string_view pattern) const {
    std::string out;
    for (size_t i = 0; i < pattern.size();) {
        char letter = pattern[i];
        // A run of equal letters is one field, and its length is the least number of digits.
        int length = 1;
        while (i + length < pattern.size() && pattern[i + length] == letter) ++length;
        i += length;
        switch (letter) {
        case 'y': out += fmt::format("{:0{}}", length > 2 ? year : year % 100, length); break;
        case 'M': out += fmt::format("{:0{}}", month, length); break;
        case 'd': out += fmt::format("{:0{}}", day, length); break;
        case 'H': out += fmt::format("{:0{}}", hour, length); break;
        // Hours 0 and 12 both give 12, and 13 gives 1.
        case 'h': out += fmt::format("{:0{}}", (hour + 11) % 12 + 1, length); break;
        case 'm': out += fmt::format("{:0{}}", minute, length); break;
        case 's': out += fmt::format("{:0{}}", second, length); break;
        // Cuts digits from the right without rounding: 78 milliseconds are "078", and "ff" shows
        // "07".
        case 'f': out += fmt::format("{:03}", millisecond).substr(0, length); break;
        default: out.append(length, letter);
        }
    }
    return out;
}
