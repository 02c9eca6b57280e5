/*
 * Cuts texts into pieces and converts them to and from numbers, colours, keys and query values.
 * Lists, email addresses and queries all go through Split, whose pieces are views into the
 * caller's text and must not outlive it.
 */
#include "game/core/TextUtils.h"

#include "engine/core/Log.h"

#include <algorithm>

namespace {

// ASCII only, whatever the language of the device.
bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsLetterOrDigit(char c) { return IsLetter(c) || IsDigit(c); }

// Inside, letters of all languages are fine: "müller".
bool BeginsAndEndsWell(std::string_view part, std::string_view allowedInside) {
    // In UTF-8 each byte of a non-ASCII letter has its top bit set, so such letters pass without
    // being decoded.
    auto fitsInside = [&](char c) { return IsLetterOrDigit(c) || c & 0x80 || allowedInside.find(c) != std::string_view::npos; };
    return !part.empty() && IsLetterOrDigit(part.front()) && IsLetterOrDigit(part.back()) && std::ranges::all_of(part, fitsInside);
}

// Added to an account's number to make the code that players tell one another.
constexpr uint64_t playerCodeOffset = 0x5a'3c91;

}  // namespace

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    while (true) {
        size_t end = text.find(separator);
        // Without a further separator `end` is npos and substr takes the rest, so "a," gives "a"
        // and "", and an empty text gives one empty piece.
        pieces.push_back(text.substr(0, end));
        if (end == std::string_view::npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

namespace CommonUtils {

std::vector<int> StringToIntList(std::string_view text) {
    std::vector<int> numbers;
    // Split would return one empty piece here, which would be read as a single 0.
    if (text.empty()) return numbers;
    for (std::string_view piece : Split(text, ',')) numbers.push_back(StringToInt(piece));
    return numbers;
}

void GetStartAndEndValue(std::string_view text, int& start, int& end) {
    std::string plain(text);
    std::erase_if(plain, [](char c) { return c == '[' || c == ']'; });
    std::vector<int> values = StringToIntList(plain);
    if (values.size() < 2) Log::Error("\"{}\" is not a range", text);
    // Values after the second are ignored; with fewer than two, both results are 0 rather than
    // half a range.
    start = values.size() < 2 ? 0 : values[0];
    end = values.size() < 2 ? 0 : values[1];
}

Color HexToColor(std::string_view text) {
    std::string digits(text.substr(0, 8));
    // "FF2" becomes "FF2000" here and "FF2000FF" in the next step.
    if (digits.size() < 6) digits.resize(6, '0');
    digits.resize(8, 'F');
    return Color::FromHex(digits);
}

bool IsEmail(std::string_view text) {
    text = Trimmed(text);
    size_t at = text.find('@');
    if (text.size() > 254 || at == std::string_view::npos || !BeginsAndEndsWell(text.substr(0, at), "-._+")) return false;
    std::vector<std::string_view> labels = Split(text.substr(at + 1), '.');
    std::string_view country = labels.back();
    labels.pop_back();
    return !labels.empty() && country.size() >= 2 && country.size() <= 9 && std::ranges::all_of(country, IsLetter) &&
           std::ranges::all_of(labels, [](std::string_view label) { return BeginsAndEndsWell(label, "-_"); });
}

std::string GetUniqueKey(std::vector<int>& numbers) {
    // Sorting gives the same numbers one key in whatever order they come; the "#" keeps 1, 23
    // apart from 12, 3.
    std::ranges::sort(numbers);
    std::string key;
    for (int number : numbers) key += std::to_string(number) + "#";
    return key;
}

}  // namespace CommonUtils

namespace Utils {

// Player 1 gets "5a3c92".
std::string PlayerIdToString(uint64_t playerId) { return fmt::format("{:x}", playerId + playerCodeOffset); }

std::optional<uint64_t> StringToPlayerId(std::string_view text) {
    uint64_t code = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), code, 16);
    // from_chars stops at the first character that is no hex digit, so the end must be checked
    // too: "12z" is refused.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return code - playerCodeOffset;
}

std::vector<std::pair<std::string, std::string>> ParseQueryString(std::string_view text) {
    std::vector<std::pair<std::string, std::string>> values;
    if (size_t mark = text.find('?'); mark != std::string_view::npos) text.remove_prefix(mark + 1);
    for (std::string_view piece : Split(text, '&')) {
        std::vector<std::string_view> sides = Split(piece, '=');
        // An empty query still gives one pair, with empty name and value.
        values.emplace_back(sides[0], sides.size() == 2 ? sides[1] : std::string_view());
    }
    return values;
}

// As in an HTML form.
static std::string UrlEncoded(std::string_view text) {
    std::string safe;
    // The type must be unsigned: isalnum is undefined for negative values other than EOF, and the
    // hex form needs 0 to 255. "&" becomes "%26".
    for (unsigned char letter : text) {
        if (std::isalnum(letter) || letter == '-' || letter == '_' || letter == '.') safe += static_cast<char>(letter);
        else if (letter == ' ') safe += '+';
        else safe += fmt::format("%{:02X}", letter);
    }
    return safe;
}

std::string CombineQuery(const std::vector<std::pair<std::string, std::string>>& values) {
    std::string query;
    for (auto& [name, value] : values) query += (query.empty() ? "" : "&") + name + "=" + UrlEncoded(value);
    return query;
}

}  // namespace Utils
