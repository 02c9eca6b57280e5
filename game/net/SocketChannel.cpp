#include "game/net/SocketChannel.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/core/ConfigurationController.h"
#include "game/core/EventManager.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/net/BIManager.h"
#include "game/net/SDKEvents.h"

namespace {

constexpr float reconnectInterval = 10;

// [code, text, not used, whether the body is packed]
std::optional<SocketChannel::Answer> ReadAnswer(const GameSocket::Packet& packet) {
    auto document = JsonDocument::Parse(packet.arguments);
    Json arguments = document ? document->Root() : Json();
    std::optional<int> code = ParseNumber<int>(arguments[0].AsPlainText());
    if (!code || (arguments.Size() > 3 && !arguments[3].IsBool())) return {};
    return SocketChannel::Answer{*code, std::string(arguments[1].Text()), {packet.bytes, arguments[3].Bool()}};
}

}  // namespace

void SocketChannel::SetSocket(std::unique_ptr<GameSocket> value) {
    Close();
    socket = std::move(value);
    if (socket) socket->Received = [this](const std::string& event, const GameSocket::Packet& packet) { Receive(event, packet); };
}

void SocketChannel::Init() {
    websocketInitCalled = true;
    auto& settings = ConfigurationController::Instance();
    bool allowed = settings.Socket_IO_Enabled && !settings.APIServerSecret().empty() && AccountManager::Instance().HasLogin();
    if (!socket || !allowed || Connected()) return;
    auto query = APIManager::ClientHeaders();
    query.emplace_back("x-encrypted", "true");
    socket->Close();
    socket->Open(settings.APIServerURL() + "/socket.io/", query);
}

// Also closes a socket that is still connecting, since it was opened with the old session.
void SocketChannel::Close() {
    if (socket) socket->Close();
}

void SocketChannel::Step(float seconds) {
    if (socket) socket->Step(seconds);
    if (!websocketInitCalled || Connected()) return;
    websocketAutoReconnectTimer += seconds;
    if (websocketAutoReconnectTimer <= reconnectInterval) return;
    websocketAutoReconnectTimer = 0;
    Init();
}

void SocketChannel::Send(const std::string& request, const APIBody& body, OnAnswer onAnswer) {
    socket->Emit(request, body.bytes, body.gzip,
                 [onAnswer = std::move(onAnswer)](const GameSocket::Packet& packet) { onAnswer(ReadAnswer(packet)); });
}

void SocketChannel::Receive(const std::string& event, const GameSocket::Packet& packet) {
    auto report = [](auto raised, CommonGameEventType type) {
        EventManager::Instance().Raise(raised);
        BIManager::Instance().SendCommonGameEvent(type);
    };
    // After a disconnect only Step reconnects, after a pause: a server that accepts and closes at once would otherwise be asked endlessly.
    if (event == "connect") report(SocketIOConnected{}, CommonGameEventType::SocketIoConnected);
    else if (event == "disconnect") report(SocketIODisconnected{}, CommonGameEventType::SocketIoDisconnected);
    else if (event == "error") report(SocketIOError{}, CommonGameEventType::SocketIoError);
    else if (event == "/debug" || event == "/error") Log::Info("websocket {}: {}", event.substr(1), packet.arguments);
    else if (event == "/push") {
        auto document = JsonDocument::Parse(packet.arguments);
        if (document && document->Root()[0].IsText()) onPush(std::string(document->Root()[0].Text()), {packet.bytes, false});
    }
}
