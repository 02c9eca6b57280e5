// Enciphering and Base64. Texts hold bytes; a key or a text of the wrong form gives none.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// AES with PKCS7 padding.
std::optional<std::string> EncryptAes256Cbc(std::string_view bytes, std::string_view key, std::string_view vector);
std::optional<std::string> DecryptAes256Cbc(std::string_view bytes, std::string_view key, std::string_view vector);
std::optional<std::string> EncryptAes128Ecb(std::string_view bytes, std::string_view key);
std::optional<std::string> DecryptAes128Ecb(std::string_view bytes, std::string_view key);

// AES as a stream, with a key of 16, 24 or 32 bytes: the result is as long as the text.
std::optional<std::string> EncryptAesCfb(std::string_view bytes, std::string_view key, std::string_view vector);
std::optional<std::string> DecryptAesCfb(std::string_view bytes, std::string_view key, std::string_view vector);

// Both ways the same; none with an empty key. Not safe by today's measure: only for peers that speak nothing else.
std::optional<std::string> ApplyRc4(std::string_view bytes, std::string_view key);

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);   // white space is skipped
