#pragma once

#include <optional>
#include <string>
#include <string_view>

std::string Gzip(std::string_view bytes);
// None when the bytes are no complete gzip text, or would unpack to more than `most`: a small reply can hold gigabytes.
std::optional<std::string> Gunzip(std::string_view bytes, size_t most = 64 << 20);
