// A player's lasting connection: requests arrive as events, and the server can send messages without being asked.
#pragma once

#include "engine/net/EventPacket.h"
#include "engine/net/WebSocket.h"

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

    explicit Channel(int socket);                           // uses a copy of it
    void Run();                                             // until either side closes the connection
    void Push(const std::string& message, std::string bytes);   // may be called on any thread

    std::function<bool(const std::string& token)> IsValidToken;
    std::function<std::optional<Answer>(const Request&)> HandleRequest;   // nullopt: no reply is sent

private:
    void Greet(const std::string& target);
    void Take(const EventPacket& packet);
    void Send(const EventPacket& packet);

    WebSocket wire;
    EventReader reader;
    std::string token;
    bool entered = false, ended = false;
};
