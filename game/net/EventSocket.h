// The GameSocket of the game: Socket.IO over a WebSocket.
#pragma once

#include "engine/net/EventPacket.h"
#include "engine/net/WebSocket.h"
#include "game/net/GameSocket.h"

#include <map>

class EventSocket : public GameSocket {
public:
    void Open(const std::string& address, const std::vector<std::pair<std::string, std::string>>& query) override;
    void Close() override;
    bool IsOpen() const override { return open; }
    void Emit(const std::string& event, const std::string& bytes, bool gzip, Answer answer) override;
    void Step(float seconds) override;

private:
    void Take(std::string message, bool binary);
    void Take(const EventPacket& packet);
    void End(const char* event);

    std::unique_ptr<WebSocket> wire;                        // from the first Open on
    EventReader reader;
    bool open = false;
    float silence = 0, patience = 0;                        // seconds since the server was last heard, and how long it may stay silent
    uint64_t lastId = 0;
    std::map<uint64_t, Answer> pendingAnswers;              // callbacks by the id of their request
};
