// Checksums of bytes, as lower-case hexadecimal texts unless noted.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

std::string Md5Of(std::string_view bytes);
std::string Sha1Of(std::string_view bytes);
std::string Sha1Bytes(std::string_view bytes);                        // the 20 raw bytes
std::string Sha256Bytes(std::string_view bytes, std::string_view more = {});   // of `bytes` followed by `more`: the 32 raw bytes, as a key
uint32_t Crc32Of(std::string_view bytes, uint32_t before = 0);        // `before`: the checksum of the bytes before these

std::string ToHex(std::string_view bytes);
