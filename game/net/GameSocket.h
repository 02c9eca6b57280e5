// A persistent connection on which the game and its server send each other events. The game uses EventSocket.
#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

class GameSocket {
public:
    // What comes with an event or an answer: a JSON list, and bytes beside it.
    struct Packet {
        std::string arguments, bytes;
    };

    virtual ~GameSocket() = default;

    // `query` holds the session's token, so the whole address must never be logged.
    virtual void Open(const std::string& address, const std::vector<std::pair<std::string, std::string>>& query) = 0;
    virtual void Close() = 0;   // from then on nothing of the old connection arrives
    virtual bool IsOpen() const = 0;
    virtual void Step(float) {}  // called each frame, with the seconds since the last one; delivers what has arrived
    // The server answers once, or never.
    using Answer = std::function<void(const Packet&)>;
    virtual void Emit(const std::string& event, const std::string& bytes, bool gzip, Answer answer) = 0;

    // Called on the main thread: with "connect", "disconnect" and "error", and with the server's own events.
    std::function<void(const std::string& event, const Packet& packet)> Received;
};
