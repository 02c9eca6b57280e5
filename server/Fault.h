// A fault in the server's replies, so that a test can see how the game copes with it.
#pragma once

#include <climits>
#include <optional>
#include <string>

// With `error` or `status` the server doesn't do what was asked; with all others it does, and only the reply is damaged. On a channel, it
// doesn't do it with `lost`, `cut` or `instead` either, and `held` and `spoil` have no effect.
struct Fault {
    static constexpr int Always = INT_MAX;

    std::optional<int> error;      // the game server's result code; the reply has no message
    int status = 0;                // the HTTP status; the reply has nothing else

    bool lost = false;             // the connection ends without a reply
    bool held = false;             // no reply until GameServer::ClearFaults
    bool empty = false;            // a reply with an empty message
    std::optional<size_t> cut;     // the connection ends after this many bytes of the body
    std::optional<size_t> spoil;   // index of a byte of the body that arrives changed
    bool whole = false;            // ignores a requested range and sends the whole file
    std::string instead;           // sent in place of the whole HTTP reply

    int times = 1;                 // how many requests get this fault
    int every = 1;                 // 3: only every third request gets it
    int passed = 0;                // matching requests so far, counted by the server for `every`
};
