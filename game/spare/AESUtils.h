// Encrypts data for another program that has the same key: AES as a stream, with the key of the ConfigurationController. Each
// result begins with a random block, so equal texts never look alike.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class AESUtils {
public:
    // For texts and bytes. Logs an error and returns none if the key or the encrypted bytes are invalid.
    static std::optional<std::string> AESEncrypt(std::string_view bytes);
    static std::optional<std::string> AESDecrypt(std::string_view bytes);
    static std::optional<std::string> AESDecryptBytes(std::string_view bytes) { return AESDecrypt(bytes); }
};
