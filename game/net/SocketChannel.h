// The alternative to HTTP: sends requests as events on a GameSocket, and receives messages that the server sends unasked. Knows when the
// socket must be open and how to read its packets; the messages themselves are handled by the APIManager.
#pragma once

#include "game/net/APIBody.h"
#include "game/net/GameSocket.h"

#include <memory>
#include <optional>

class SocketChannel {
public:
    struct Answer {
        int code = 0;
        std::string text;
        APIBody body;
    };
    using OnAnswer = std::function<void(std::optional<Answer>)>;   // none if it could not be read
    using OnPush = std::function<void(const std::string& message, const APIBody& body)>;

    explicit SocketChannel(OnPush onPush) : onPush(std::move(onPush)) {}

    void SetSocket(std::unique_ptr<GameSocket> value);

    // Opens the socket if there is a login and the settings allow it. From now on Step tries again whenever it is closed.
    void Init();
    void Close();
    bool Connected() const { return socket && socket->IsOpen(); }
    void Step(float seconds);

    void Send(const std::string& request, const APIBody& body, OnAnswer onAnswer);

private:
    void Receive(const std::string& event, const GameSocket::Packet& packet);

    std::unique_ptr<GameSocket> socket;
    OnPush onPush;
    bool websocketInitCalled = false;
    float websocketAutoReconnectTimer = 0;
};
