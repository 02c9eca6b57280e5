// Characters of UTF-8 texts.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// Returns the character at `at`, and moves `at` to the next one. An invalid byte reads as U+FFFD.
char32_t NextCharacter(std::string_view text, size_t& at);
void AppendCharacter(std::string& text, char32_t character);
// Replaces each invalid byte with U+FFFD: a message to the server can't be read at all if it contains one.
std::string RepairedUtf8(std::string text);
// The length as limits for players' input count it: characters beyond U+FFFF count as two.
size_t Utf16Length(std::string_view text);
