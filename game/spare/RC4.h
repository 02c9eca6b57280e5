// Texts for peers that know no better cipher. Bytes are enciphered with ApplyRc4 alone.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class RC4 {
public:
    // Both the key and the text as UTF-16, little end first; the result as Base64. None with an empty key.
    static std::optional<std::string> Encrypt(std::string_view key, std::string_view text);
    static std::optional<std::string> Decrypt(std::string_view key, std::string_view base64);
};
