// Enciphers what another program with the same key reads: AES as a stream, under the key of the ConfigurationController. Each
// result begins with a block of its own, so equal texts never look alike.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class AESUtils {
public:
    // Texts and bytes alike; none and a log line when there is no good key.
    static std::optional<std::string> AESEncrypt(std::string_view bytes);
    static std::optional<std::string> AESDecrypt(std::string_view bytes);
    static std::optional<std::string> AESDecryptBytes(std::string_view bytes) { return AESDecrypt(bytes); }
};
