// Encryption and Base64. Strings hold bytes; the result is nullopt if a key or text has the wrong form.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// AES with PKCS7 padding.
std::optional<std::string> EncryptAes256Cbc(std::string_view bytes, std::string_view key, std::string_view iv);
std::optional<std::string> DecryptAes256Cbc(std::string_view bytes, std::string_view key, std::string_view iv);
std::optional<std::string> EncryptAes128Ecb(std::string_view bytes, std::string_view key);
std::optional<std::string> DecryptAes128Ecb(std::string_view bytes, std::string_view key);

// AES as a stream cipher, with a key of 16, 24 or 32 bytes: the result is as long as the input.
std::optional<std::string> EncryptAesCfb(std::string_view bytes, std::string_view key, std::string_view iv);
std::optional<std::string> DecryptAesCfb(std::string_view bytes, std::string_view key, std::string_view iv);

// Both encrypts and decrypts; nullopt if the key is empty. No longer secure: only for peers that support nothing else.
std::optional<std::string> ApplyRc4(std::string_view bytes, std::string_view key);

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);   // white space is skipped
