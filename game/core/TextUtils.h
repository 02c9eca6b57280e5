// Reading and checking texts. Nothing here fails on a bad text: the result is then the default.
#pragma once

#include "engine/core/Ascii.h"
#include "engine/core/Color.h"

#include <charconv>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

std::vector<std::string_view> Split(std::string_view text, char separator);      // empty pieces are kept

// The whole text as a number, blanks around it and a leading "+" allowed.
template <class T>
std::optional<T> ParseNumber(std::string_view text) {
    text = Trimmed(text);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

namespace CommonUtils {

// Reads a bool ("true" in any case), a character or a number; false or 0 if it can't.
template <class T>
T Parse(std::string_view text);

inline int StringToInt(std::string_view text) { return ParseNumber<int>(text).value_or(0); }
std::vector<int> StringToIntList(std::string_view text);                         // "1,2,3"
void GetStartAndEndValue(std::string_view text, int& start, int& end);           // "[3,12]"

Color HexToColor(std::string_view text);                                         // "FF2F2F" or "FF2F2F80"
bool IsEmail(std::string_view text);
std::string GetUniqueKey(std::vector<int>& numbers);                             // sorts them; 3, 1, 2 is "1#2#3#"

}  // namespace CommonUtils

namespace StringExtension {

inline bool IsEmptyString(std::string_view text) { return text.empty() || text == "none"; }   // tables write "none" for an empty text

}  // namespace StringExtension

namespace Utils {

// Between an account's number and the code that players tell one another.
std::string PlayerIdToString(uint64_t playerId);
std::optional<uint64_t> StringToPlayerId(std::string_view text);

// The names and values after the first "?", or in the whole text if it has none. Nothing is URL-decoded, and "a=b=c" gives "a" without
// a value.
std::vector<std::pair<std::string, std::string>> ParseQueryString(std::string_view text);
std::string CombineQuery(const std::vector<std::pair<std::string, std::string>>& values);   // "a=1&b=x+y"; only the values are URL-encoded

}  // namespace Utils

template <class T>
T CommonUtils::Parse(std::string_view text) {
    if constexpr (std::is_same_v<T, bool>) {
        return LowerCase(Trimmed(text)) == "true";
    } else if constexpr (std::is_same_v<T, char>) {
        return text.size() == 1 ? text[0] : '\0';
    } else {
        return ParseNumber<T>(text).value_or(T());
    }
}
