#include "server/Channel.h"

#include "engine/core/Json.h"
#include "server/HttpServer.h"

// The client takes the server for dead if it hears nothing for pingInterval + pingTimeout, in ms.
static constexpr const char* hello = R"(0{"sid":"player","upgrades":[],"pingInterval":25000,"pingTimeout":3600000,"maxPayload":67108864})";

Channel::Channel(int socket) {
    wire.Opened = [this](const std::string& target) { Greet(target); };
    wire.Closed = [this](const std::string&) { ended = true; };
    wire.Received = [this](std::string message, bool binary) {
        EventReader::Found found = reader.Take(std::move(message), binary);
        if (found == EventReader::Found::Packet) Take(reader.packet);
        if (found == EventReader::Found::Garbage) ended = true;
    };
    wire.Accept(socket);
}

void Channel::Run() {
    while (!ended) wire.Wait();
    wire.Close();
}

void Channel::Push(const std::string& message, std::string bytes) {
    wire.Post([this, message, bytes = std::move(bytes)] {
        if (entered) Send({.arguments = JsonWriter().List().Value("/push").Value(message).Raw(EventPacket::Bytes).End().Take(), .bytes = bytes});
    });
}

void Channel::Greet(const std::string& target) {
    token = HttpServer::ReadQuery(target)["x-token"];
    wire.Send(hello, false);
}

void Channel::Take(const EventPacket& packet) {
    if (packet.kind == EventPacket::Connect) {
        entered = IsValidToken(token);
        Send({.kind = entered ? EventPacket::Connect : EventPacket::Refused, .arguments = entered ? R"({"sid":"player"})" : "{}"});
        return entered ? wire.AllowLongMessages() : wire.Finish();
    }
    auto list = packet.kind == EventPacket::Event && packet.id && entered ? JsonDocument::Parse(packet.arguments) : std::nullopt;
    if (!list) return;
    Json arguments = list->Root();
    std::optional<Answer> answer = HandleRequest({std::string(arguments[0].Text()), packet.bytes.value_or(""), token, arguments[2].Bool()});
    if (!answer) return;
    JsonWriter words;
    words.List().Value(answer->code).Value(answer->text).Raw(EventPacket::Bytes).Value(answer->packed).End();
    Send({.kind = EventPacket::Answer, .arguments = words.Take(), .id = packet.id, .bytes = std::move(answer->bytes)});
}

void Channel::Send(const EventPacket& packet) {
    wire.Send(packet.Text(), false);
    if (packet.bytes) wire.Send(*packet.bytes, true);
}
