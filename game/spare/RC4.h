// Encrypts texts for peers that support no better cipher. For bytes, use ApplyRc4.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class RC4 {
public:
    // Encrypts the text with the key, both as little-endian UTF-16, and returns Base64. None if the key is empty.
    static std::optional<std::string> Encrypt(std::string_view key, std::string_view text);
    static std::optional<std::string> Decrypt(std::string_view key, std::string_view base64);
};
