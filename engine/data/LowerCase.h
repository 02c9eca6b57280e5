#pragma once

#include <string>
#include <string_view>

// ASCII letters only, so that names compare alike in every language setting.
inline std::string LowerCase(std::string_view text) {
    std::string lower(text);
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c + ('a' - 'A'));
    return lower;
}
