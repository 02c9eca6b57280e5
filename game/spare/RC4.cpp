#include "game/spare/RC4.h"

#include "engine/data/Ciphers.h"
#include "engine/data/Utf8.h"

namespace {

std::string ToUtf16(std::string_view text) {
    std::string bytes;
    auto add = [&](char32_t unit) { bytes += {static_cast<char>(unit & 0xff), static_cast<char>(unit >> 8)}; };
    for (size_t at = 0; at < text.size();) {
        char32_t character = NextCharacter(text, at);
        if (character < 0x10000) {
            add(character);
        } else {
            add(0xd800 + ((character - 0x10000) >> 10));
            add(0xdc00 + ((character - 0x10000) & 0x3ff));
        }
    }
    return bytes;
}

std::string FromUtf16(std::string_view bytes) {
    std::string text;
    auto byte = [&](size_t i) { return static_cast<char32_t>(static_cast<unsigned char>(bytes[i])); };
    auto unit = [&](size_t i) { return byte(i) | byte(i + 1) << 8; };
    for (size_t i = 0; i + 1 < bytes.size(); i += 2) {
        char32_t character = unit(i);
        if (character >> 10 == 0xd800 >> 10 && i + 3 < bytes.size()) {   // the first half of a surrogate pair
            i += 2;
            character = 0x10000 + ((character & 0x3ff) << 10) + (unit(i) & 0x3ff);
        }
        AppendCharacter(text, character);
    }
    return text;
}

}  // namespace

std::optional<std::string> RC4::Encrypt(std::string_view key, std::string_view text) {
    std::optional<std::string> bytes = ApplyRc4(ToUtf16(text), ToUtf16(key));
    return bytes ? std::optional(ToBase64(*bytes)) : std::nullopt;
}

std::optional<std::string> RC4::Decrypt(std::string_view key, std::string_view base64) {
    std::optional<std::string> bytes = FromBase64(base64);
    if (bytes) bytes = ApplyRc4(*bytes, ToUtf16(key));
    return bytes ? std::optional(FromUtf16(*bytes)) : std::nullopt;
}
