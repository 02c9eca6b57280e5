// What the two ends of an event connection tell each other through a WebSocket: Socket.IO's packets (its protocol 5), each an
// event with a JSON list and bytes beside it, which may ask for an answer.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct EventPacket {
    enum Kind { Connect, Disconnect, Event, Answer, Refused };

    // In a list: here the bytes belong, which travel as a message of their own.
    static constexpr const char* Bytes = R"({"_placeholder":true,"num":0})";

    Kind kind = Event;
    std::string arguments;                                  // of an event, its name first
    std::optional<uint64_t> id;                             // of a question, and of its answer
    std::optional<std::string> bytes = {};

    std::string Text() const;                               // the first of its messages; the second are its bytes
};

// Puts packets together from the messages that arrive.
class EventReader {
public:
    enum class Found { Nothing, Packet, Ping, Hello, Garbage };
    Found Take(std::string message, bool binary);

    EventPacket packet;                                     // after Packet; after Hello only its arguments

private:
    size_t missing = 0;                                     // messages with bytes that belong to it
};
