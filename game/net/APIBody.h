#pragma once

#include <optional>
#include <string>
#include <string_view>

// The bytes of a message as they travel between the game and its server: compressed if that is worthwhile, then encrypted.
struct APIBody {
    static APIBody Seal(std::string message, bool mayPack, std::string_view secret);
    // The bytes of the message; none if they cannot be unpacked. Other damage shows only when the message is parsed.
    std::optional<std::string> Open(std::string_view secret) const;

    std::string bytes;
    bool gzip = false;
};
