#include "game/core/TextUtils.h"

#include "engine/core/Log.h"
#include "engine/data/Digests.h"
#include "engine/data/Json.h"
#include "engine/data/Utf8.h"
#include "game/config/LocalizationManager.h"
#include "game/core/Format.h"

#include <algorithm>

namespace {

// Only texts of the ASCII letters and digits matter here, whatever the language of the device.
bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsLetterOrDigit(char c) { return IsLetter(c) || IsDigit(c); }

bool BeginsAndEndsWell(std::string_view part, std::string_view allowedInside) {
    return !part.empty() && IsLetterOrDigit(part.front()) && IsLetterOrDigit(part.back()) &&
           std::ranges::all_of(part, [&](char c) { return IsLetterOrDigit(c) || allowedInside.find(c) != std::string_view::npos; });
}

// Control, formatting, private and unused ones.
constexpr Utils::CharacterRange invisible[] = {
    {0, 0x1f}, {0x7f, 0x9f}, {0xad, 0xad}, {0x600, 0x605}, {0x61c, 0x61c}, {0x6dd, 0x6dd}, {0x70f, 0x70f}, {0x180e, 0x180e},
    {0x200b, 0x200f}, {0x202a, 0x202e}, {0x2060, 0x206f}, {0xe000, 0xf8ff}, {0xfeff, 0xfeff}, {0xfff0, 0xfffb}, {0xe0000, 0x10ffff}};
constexpr Utils::CharacterRange emoji[] = {{0x200d, 0x200d}, {0x2600, 0x27bf}, {0xfe0f, 0xfe0f}, {0x1f000, 0x1faff}};

// Keeps the numbers that players tell one another apart from the accounts' own.
constexpr uint64_t playerCodeOffset = 0x5a3c'91e7'04d2'b86full;

}  // namespace

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    while (true) {
        size_t end = text.find(separator);
        pieces.push_back(text.substr(0, end));
        if (end == std::string_view::npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

namespace CommonUtils {

std::vector<int> StringToIntList(std::string_view text) {
    std::vector<int> numbers;
    if (text.empty()) return numbers;
    for (std::string_view piece : Split(text, ',')) numbers.push_back(StringToInt(piece));
    return numbers;
}

void GetStartAndEndValue(std::string_view text, int& start, int& end) {
    std::string plain(text);
    std::erase_if(plain, [](char c) { return c == '[' || c == ']'; });
    std::vector<int> values = StringToIntList(plain);
    if (values.size() < 2) Log::Error("\"{}\" is no range", text);
    start = values.size() < 2 ? 0 : values[0];
    end = values.size() < 2 ? 0 : values[1];
}

Color HexToColor(std::string_view text) {
    std::string digits(text.substr(0, 8));
    if (digits.size() < 6) digits.resize(6, '0');
    digits.resize(8, 'F');
    return Color::FromHex(digits);
}

bool IsEmail(std::string_view text) {
    text = Trimmed(text);
    size_t at = text.find('@');
    if (text.size() > 254 || at == std::string_view::npos || !BeginsAndEndsWell(text.substr(0, at), "-._")) return false;
    std::vector<std::string_view> labels = Split(text.substr(at + 1), '.');
    std::string_view country = labels.back();
    labels.pop_back();
    return !labels.empty() && country.size() >= 2 && country.size() <= 9 && std::ranges::all_of(country, IsLetter) &&
           std::ranges::all_of(labels, [](std::string_view label) { return label.size() >= 2 && BeginsAndEndsWell(label, "-_"); });
}

std::string FirstCharToUpper(std::string text) {
    if (!text.empty() && text[0] >= 'a' && text[0] <= 'z') text[0] = static_cast<char>(text[0] - 'a' + 'A');
    return text;
}

std::string GetUniqueKey(std::vector<int>& numbers) {
    std::ranges::sort(numbers);
    std::string key;
    for (int number : numbers) key += std::to_string(number) + "#";
    return key;
}

}  // namespace CommonUtils

namespace Utils {

std::string PlayerIdToString(uint64_t playerId) { return fmt::format("{:x}", playerId + playerCodeOffset); }

std::optional<uint64_t> StringToPlayerId(std::string_view text) {
    uint64_t code = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), code, 16);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return code - playerCodeOffset;
}

std::string FormatSize(float bytes) {
    constexpr float kilobyte = 1024, megabyte = 1024 * kilobyte;
    if (bytes <= 0) return "0K";
    if (bytes >= megabyte) return Format("{0:F1}M", bytes / megabyte);
    return Format("{0:F1}K", std::max(bytes / kilobyte, 0.1f));
}

std::string FormatNumber(const FormatValue& number) {
    std::string text = number.Text("N0");
    if (LocalizationManager::Instance().GetCurrentLocale() == "de") std::ranges::replace(text, ',', '.');
    return text;
}

std::string FormatMoney(float amount) { return (amount < 0 ? "-$" : "$") + Format("{0:N2}", std::abs(amount)); }

std::string GetMD5Hash(std::string_view text) {
    std::string hash = Md5Of(text);
    for (char& digit : hash)
        if (digit >= 'a') digit = static_cast<char>(digit - 'a' + 'A');
    return hash;
}

std::string ConvertJsonString(std::string_view json) {
    std::optional<JsonDocument> document = JsonDocument::Parse(json);
    if (!document) return std::string(json);
    std::string out, compact = document->Root().Write();
    size_t depth = 0;
    bool quoted = false;
    auto breakLine = [&] { out += "\n" + std::string(4 * depth, ' '); };
    for (size_t i = 0; i < compact.size(); ++i) {
        char c = compact[i];
        if (quoted) {
            out += c;
            if (c == '\\') out += compact[++i];
            quoted = c != '"';
            continue;
        }
        bool empty = i > 0 && (compact[i - 1] == '{' || compact[i - 1] == '[');
        if (c == '}' || c == ']') {
            --depth;
            if (!empty) breakLine();
        } else if (empty) {
            breakLine();
        }
        out += c;
        quoted = c == '"';
        if (c == '{' || c == '[') ++depth;
        if (c == ',') breakLine();
        if (c == ':') out += ' ';
    }
    return out;
}

std::string RemoveEmoji(std::string_view text, std::span<const CharacterRange> which) {
    std::string out;
    for (size_t at = 0; at < text.size();) {
        char32_t character = NextCharacter(text, at);
        bool removed = std::ranges::any_of(which, [&](auto& range) { return character >= range.first && character <= range.last; });
        if (!removed) AppendCharacter(out, character);
    }
    return out;
}

std::string Validate(std::string_view text) { return RemoveEmoji(text, invisible); }

std::string ValidateEx(std::string_view text) { return RemoveEmoji(text, emoji); }

std::vector<std::pair<std::string, std::string>> ParseQueryString(std::string_view text) {
    std::vector<std::pair<std::string, std::string>> values;
    if (size_t mark = text.find('?'); mark != std::string_view::npos) text.remove_prefix(mark + 1);
    for (std::string_view piece : Split(text, '&')) {
        std::vector<std::string_view> sides = Split(piece, '=');
        values.emplace_back(sides[0], sides.size() == 2 ? sides[1] : std::string_view());
    }
    return values;
}

}  // namespace Utils
