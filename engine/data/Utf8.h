// Characters of UTF-8 texts.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// The character at `at`, which moves on behind it. A broken byte reads as U+FFFD.
char32_t NextCharacter(std::string_view text, size_t& at);
void AppendCharacter(std::string& text, char32_t character);
// The text with U+FFFD in place of each broken byte: of a message with such a one nobody could read anything.
std::string MendedUtf8(std::string text);
// What limits that players meet count: characters beyond U+FFFF are two.
size_t Utf16Length(std::string_view text);
