// A player's lasting connection: requests arrive as events, and the server can send messages without being asked.
#pragma once

#include "engine/net/EventPacket.h"
#include "engine/net/WebSocket.h"

#include <atomic>

class Channel {
public:
    struct Request {
        std::string name, bytes, token;                     // "CGetProfile"
        bool packed = false;
    };
    struct Answer {
        int code = 0;
        std::string text, bytes;
        bool packed = false;
    };

    Channel();
    void Run(int socket);                                   // until either side closes the connection
    // On any thread:
    void Push(const std::string& message, std::string bytes);
    void End();

    std::function<bool(const std::string& token)> IsValidToken;
    std::function<std::optional<Answer>(const Request&)> HandleRequest;   // nullopt: no reply is sent

private:
    void Greet(const std::string& target);
    void Take(const EventPacket& packet);
    void Send(const EventPacket& packet);

    WebSocket wire;
    EventReader reader;
    std::string token;
    bool entered = false;
    std::atomic<bool> ended = false;
};
