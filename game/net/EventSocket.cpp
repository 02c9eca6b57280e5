#include "game/net/EventSocket.h"

#include "engine/core/Json.h"
#include "game/core/TextUtils.h"

static constexpr float helloLimit = 20;                     // seconds to wait for the server's first message

void EventSocket::Open(const std::string& address, const std::vector<std::pair<std::string, std::string>>& query) {
    if (!wire) {
        wire = std::make_unique<WebSocket>();
        wire->Received = [this](std::string message, bool binary) { Take(std::move(message), binary); };
        wire->Closed = [this](const std::string&) { End(open ? "disconnect" : "error"); };
    }
    reader = {};
    silence = 0;
    patience = helloLimit;
    wire->Open(address + "?EIO=4&transport=websocket&" + Utils::CombineQuery(query));
}

void EventSocket::Close() { End(open ? "disconnect" : nullptr); }

// Callers that wait for an answer are not told: they have timeouts of their own.
void EventSocket::End(const char* event) {
    open = false;
    patience = 0;
    pendingAnswers.clear();
    if (wire) wire->Close();
    if (event) Received(event, {});
}

void EventSocket::Step(float seconds) {
    if (!wire) return;
    wire->Step();
    silence += seconds;
    if (patience > 0 && silence > patience) End(open ? "disconnect" : "error");
}

void EventSocket::Emit(const std::string& event, const std::string& bytes, bool gzip, Answer answer) {
    std::string arguments = JsonWriter().List().Value(event).Raw(EventPacket::Bytes).Value(gzip).End().Take();
    EventPacket packet{.arguments = std::move(arguments), .id = ++lastId, .bytes = bytes};
    pendingAnswers[lastId] = std::move(answer);
    wire->Send(packet.Text(), false);
    wire->Send(bytes, true);
}

void EventSocket::Take(std::string message, bool binary) {
    silence = 0;
    switch (reader.Take(std::move(message), binary)) {
    case EventReader::Found::Nothing: return;
    case EventReader::Found::Ping: return wire->Send("3", false);
    case EventReader::Found::Packet: return Take(reader.packet);
    case EventReader::Found::Garbage: return End(open ? "disconnect" : "error");
    case EventReader::Found::Hello: {
        auto hello = JsonDocument::Parse(reader.packet.arguments);
        if (!hello) return End("error");
        auto time = [&](const char* name) { return static_cast<float>(std::clamp((*hello)[name].Number(), 1'000.0, 600'000.0) / 1000); };
        patience = time("pingInterval") + time("pingTimeout");
        return wire->Send(EventPacket{.kind = EventPacket::Connect}.Text(), false);
    }
    }
}

void EventSocket::Take(const EventPacket& packet) {
    switch (packet.kind) {
    case EventPacket::Connect:
        if (!std::exchange(open, true)) Received("connect", {});
        return;
    case EventPacket::Disconnect: return End("disconnect");
    case EventPacket::Refused: return End("error");
    case EventPacket::Answer: {
        auto question = packet.id ? pendingAnswers.extract(*packet.id) : decltype(pendingAnswers)::node_type();
        if (question) question.mapped()({packet.arguments, packet.bytes.value_or("")});
        return;
    }
    case EventPacket::Event: {
        auto list = JsonDocument::Parse(packet.arguments);
        if (!open || !list || !list->Root()[0].IsText()) return;
        JsonWriter rest;
        rest.List();
        for (size_t i = 1; i < list->Root().Size(); ++i) rest.Raw(list->Root()[i].Write());
        // Other names, such as "connect", are the connection's own: a server must not be able to raise them.
        std::string name(list->Root()[0].Text());
        if (name.starts_with('/')) Received(name, {rest.End().Take(), packet.bytes.value_or("")});
    }
    }
}
