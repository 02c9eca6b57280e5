// What an event connection sends through a WebSocket: packets of Socket.IO (protocol 5). An event has a JSON list, may have bytes,
// and may ask for an answer.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct EventPacket {
    enum Kind { Connect, Disconnect, Event, Answer, Refused };

    // Stands for the bytes in the JSON list; they are sent as a separate message.
    static constexpr const char* Bytes = R"({"_placeholder":true,"num":0})";

    Kind kind = Event;
    std::string arguments;                                  // a JSON list; an event's name comes first
    std::optional<uint64_t> id;                             // of an event that asks for an answer, and of that answer
    std::optional<std::string> bytes = {};

    std::string Text() const;                               // the packet's first message; the second one is `bytes`, if any
};

// Puts packets together from the messages that arrive.
class EventReader {
public:
    enum class Found { Nothing, Packet, Ping, Hello, Garbage };
    Found Take(std::string message, bool binary);

    EventPacket packet;                                     // valid after Packet; after Hello, only its arguments

private:
    size_t missing = 0;                                     // messages with bytes that are still to come
};
