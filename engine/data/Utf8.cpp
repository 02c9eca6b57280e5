#include "engine/data/Utf8.h"

#include <cstdint>

static constexpr char32_t broken = 0xFFFD;

char32_t NextCharacter(std::string_view text, size_t& at) {
    auto first = static_cast<uint8_t>(text[at++]);
    if (first < 0x80) return first;
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || at + more > text.size()) return broken;
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        auto next = static_cast<uint8_t>(text[at + i]);
        if ((next & 0xC0) != 0x80) return broken;
        character = character << 6 | (next & 0x3F);
    }
    static constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    if (character < least[more] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) return broken;
    at += more;
    return character;
}

void AppendCharacter(std::string& text, char32_t c) {
    auto tail = [&](int shift) { text += static_cast<char>(0x80 | (c >> shift & 0x3F)); };
    if (c < 0x80) {
        text += static_cast<char>(c);
        return;
    }
    if (c < 0x800) text += static_cast<char>(0xC0 | c >> 6);
    else if (c < 0x10000) text += static_cast<char>(0xE0 | c >> 12);
    else text += static_cast<char>(0xF0 | c >> 18);
    if (c >= 0x10000) tail(12);
    if (c >= 0x800) tail(6);
    tail(0);
}

size_t Utf16Length(std::string_view text) {
    size_t length = 0;
    for (size_t at = 0; at < text.size();) length += NextCharacter(text, at) > 0xFFFF ? 2 : 1;
    return length;
}

std::string RepairedUtf8(std::string text) {
    std::string mended;
    size_t kept = 0;
    for (size_t at = 0; at < text.size();) {
        size_t start = at;
        if (NextCharacter(text, at) != broken) continue;
        mended.append(text, kept, start - kept);
        AppendCharacter(mended, broken);
        kept = at;
    }
    return kept == 0 ? text : mended.append(text, kept);
}
