// Fills the slots of texts that come from tables and translations: Format("{0:D2}:{1:D2}", 5, 7) is "05:07".
//
// A slot is "{n}", "{n:form}", or "%s" for the next value in order. Forms of numbers: D2 (digits), F1 (decimals), N0 (with
// thousands separators), or a picture such as 0.## (0 always shows a digit, # only a significant one). A faulty pattern never
// fails: a slot without a value stays as it is written, and a bad form is ignored.
#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

class FormatValue {
public:
    FormatValue(bool truth) : value(truth) {}
    template <std::signed_integral T>
    FormatValue(T number) : value(static_cast<int64_t>(number)) {}
    template <std::unsigned_integral T>
    FormatValue(T number) : value(static_cast<uint64_t>(number)) {}
    FormatValue(float number) : value(number) {}
    FormatValue(double number) : value(number) {}
    FormatValue(std::string text) : value(std::move(text)) {}
    FormatValue(std::string_view text) : value(std::string(text)) {}
    FormatValue(const char* text) : value(std::string(text ? text : "")) {}

    std::string Text(std::string_view form = {}) const;

private:
    std::variant<bool, int64_t, uint64_t, float, double, std::string> value;
};

std::string FormatValues(std::string_view pattern, std::span<const FormatValue> values);

// Without values the pattern is a finished text and stays as it is.
template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
    if constexpr (sizeof...(values) == 0) return std::string(pattern);
    else {
        const FormatValue list[] = {values...};
        return FormatValues(pattern, list);
    }
}
