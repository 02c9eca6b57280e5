// What goes wrong with a reply, so that a test sees how the game bears it.
#pragma once

#include <climits>
#include <optional>
#include <string>

// The first two keep the server from doing what was asked; with the others it is done, and only the answer suffers.
struct Fault {
    static constexpr int Always = INT_MAX;

    std::optional<int> error;      // the game server's result code, without a message
    int status = 0;                // the HTTP status, without anything else

    bool lost = false;             // the connection ends without a reply
    bool held = false;             // no reply until GameServer::Mend
    bool empty = false;            // a reply without its message
    std::optional<size_t> cut;     // the connection ends after so many bytes of the body
    std::optional<size_t> spoil;   // this byte of the body arrives changed
    bool whole = false;            // a range is ignored, and the whole file comes
    std::string instead;           // these bytes in place of the whole HTTP reply

    int times = 1;                 // how many requests it meets
    int every = 1;                 // 3: of each three, only the last
    int passed = 0;                // the server's own count for that
};
