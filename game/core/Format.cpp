#include "game/core/Format.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

namespace {

// How many digits a number shows.
struct Digits {
    int leastWhole = 1;
    int leastDecimals = 0, mostDecimals = 0;
    bool grouped = false;
};

std::optional<int> Count(std::string_view text) {
    int count = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), count);
    if (error != std::errc() || end != text.data() + text.size() || count < 0 || count > 30) return std::nullopt;
    return count;
}

std::optional<Digits> ReadPicture(std::string_view picture) {
    if (picture.empty() || picture.find_first_not_of("0#,.") != std::string_view::npos) return std::nullopt;
    size_t point = std::min(picture.find('.'), picture.size());
    std::string_view whole = picture.substr(0, point), decimals = picture.substr(point);
    auto zeros = [](std::string_view part) { return static_cast<int>(std::ranges::count(part, '0')); };
    auto optional = [](std::string_view part) { return static_cast<int>(std::ranges::count(part, '#')); };
    return Digits{zeros(whole), zeros(decimals), std::min(zeros(decimals) + optional(decimals), 30),
                  whole.find(',') != std::string_view::npos};
}

std::optional<Digits> ReadForm(std::string_view form) {
    if (form.empty()) return std::nullopt;
    std::optional<int> count = form.size() > 1 ? Count(form.substr(1)) : std::nullopt;
    if (form.size() == 1 || count) {
        switch (form[0]) {
        case 'D': case 'd': return Digits{std::max(count.value_or(1), 1)};
        case 'F': case 'f': return Digits{1, count.value_or(2), count.value_or(2)};
        case 'N': case 'n': return Digits{1, count.value_or(2), count.value_or(2), true};
        }
    }
    return ReadPicture(form);
}

// Halves go away from zero, as people expect of a displayed number.
std::string Decimals(double number, int count) {
    double scale = std::pow(10.0, count), rounded = std::round(number * scale) / scale;
    return fmt::format("{:.{}f}", std::isfinite(rounded) ? rounded : number, count);
}

// `plain` is an optional sign, digits, and decimals after a point.
std::string Arrange(std::string plain, const Digits& digits) {
    bool negative = plain.starts_with('-') && plain.find_first_of("123456789") != std::string::npos;
    if (plain.starts_with('-')) plain.erase(0, 1);
    size_t point = std::min(plain.find('.'), plain.size());
    std::string whole = plain.substr(0, point);
    std::string decimals = point < plain.size() ? plain.substr(point + 1) : "";

    while (static_cast<int>(decimals.size()) < digits.leastDecimals) decimals += '0';
    while (static_cast<int>(decimals.size()) > digits.leastDecimals && decimals.ends_with('0')) decimals.pop_back();
    if (digits.leastWhole == 0 && whole == "0" && !decimals.empty()) whole.clear();
    if (static_cast<int>(whole.size()) < digits.leastWhole) whole.insert(0, digits.leastWhole - whole.size(), '0');
    if (digits.grouped)
        for (int at = static_cast<int>(whole.size()) - 3; at > 0; at -= 3) whole.insert(at, 1, ',');

    return (negative ? "-" : "") + whole + (decimals.empty() ? "" : "." + decimals);
}

}  // namespace

std::string FormatValue::Text(std::string_view form) const {
    return std::visit(
        [form](const auto& held) -> std::string {
            using Held = std::decay_t<decltype(held)>;
            if constexpr (std::is_same_v<Held, std::string>) return held;
            else if constexpr (std::is_same_v<Held, bool>) return held ? "True" : "False";
            else {
                std::optional<Digits> digits = ReadForm(form);
                if constexpr (std::is_floating_point_v<Held>) {
                    if (!digits || !std::isfinite(held)) return fmt::format("{}", held);
                    return Arrange(Decimals(held, digits->mostDecimals), *digits);
                } else {
                    return digits ? Arrange(fmt::format("{}", held), *digits) : fmt::format("{}", held);
                }
            }
        },
        value);
}

std::string FormatValues(std::string_view pattern, std::span<const FormatValue> values) {
    std::string out;
    size_t next = 0;   // value of the next "%s"
    for (size_t i = 0; i < pattern.size();) {
        std::string_view rest = pattern.substr(i);
        if (rest.starts_with("{{") || rest.starts_with("}}")) {
            out += rest[0];
            i += 2;
            continue;
        }
        if (rest.starts_with("%s") || rest.starts_with("%S")) {
            out += next < values.size() ? values[next].Text() : std::string(rest.substr(0, 2));
            ++next;
            i += 2;
            continue;
        }
        if (size_t end = rest.find('}'); rest[0] == '{' && end != std::string_view::npos) {
            std::string_view slot = rest.substr(1, end - 1);
            size_t colon = std::min(slot.find(':'), slot.size());
            std::optional<int> index = Count(slot.substr(0, colon));
            if (index && static_cast<size_t>(*index) < values.size()) {
                out += values[*index].Text(colon < slot.size() ? slot.substr(colon + 1) : std::string_view());
                i += end + 1;
                continue;
            }
        }
        out += pattern[i++];
    }
    return out;
}
