// Checksums of bytes, as lower-case hexadecimal texts.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

std::string Md5Of(std::string_view bytes);
std::string Sha1Of(std::string_view bytes);
std::string Sha1Bytes(std::string_view bytes);                        // the 20 bytes themselves
std::string Sha256Bytes(std::string_view bytes, std::string_view more = {});   // of both together: the 32 bytes themselves, as a key
uint32_t Crc32Of(std::string_view bytes, uint32_t before = 0);        // `before`: the sum of what came first

std::string ToHex(std::string_view bytes);
