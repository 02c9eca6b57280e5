#include "server/Channel.h"

#include "engine/data/Json.h"

#include <httplib.h>

// The client takes the server for dead if it hears nothing for pingInterval + pingTimeout, in ms.
static constexpr const char* hello = R"(0{"sid":"player","upgrades":[],"pingInterval":25000,"pingTimeout":3600000,"maxPayload":67108864})";

Channel::Channel() {
    wire.Opened = [this](const std::string& target) { Greet(target); };
    wire.Closed = [this](const std::string&) { ended = true; };
    wire.Received = [this](std::string message, bool binary) {
        EventReader::Found found = reader.Take(std::move(message), binary);
        if (found == EventReader::Found::Packet) Take(reader.packet);
        if (found == EventReader::Found::Garbage) ended = true;
    };
}

void Channel::Run(int socket) {
    wire.Accept(socket);
    while (!ended) wire.Wait();
    wire.Close();
}

void Channel::Push(const std::string& message, std::string bytes) {
    wire.Post([this, message, bytes = std::move(bytes)] {
        if (entered) Send({.arguments = JsonWriter().List().Value("/push").Value(message).Raw(EventPacket::Bytes).End().Take(), .bytes = bytes});
    });
}

void Channel::End() {
    wire.Post([this] { ended = true; });
}

void Channel::Greet(const std::string& target) {
    httplib::Params query;
    httplib::detail::parse_query_text(target.substr(std::min(target.find('?'), target.size() - 1) + 1), query);
    if (auto found = query.find("x-token"); found != query.end()) token = found->second;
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
