#pragma once

#include <optional>
#include <string>
#include <string_view>

std::string Gzip(std::string_view bytes);
// Nullopt if the bytes aren't complete gzip data, or would unpack to more than `most` bytes: a small reply can hold gigabytes.
std::optional<std::string> Gunzip(std::string_view bytes, size_t most = 64 << 20);
