/*
 * Writes event packets as text messages and puts them together again from what arrives. A packet
 * with bytes spans several messages: its text tells how many binary ones follow, and the reader
 * holds it back until the last is in, so messages must be passed on in their order of arrival.
 */
#include "engine/net/EventPacket.h"

#include <charconv>

static constexpr char message = '4';                        // the transport's type for packets; others are greetings and pings
static constexpr char withBytes = 3;                        // added to Event and Answer if there are bytes
static constexpr size_t mostBytes = 8;                      // messages with bytes in one packet; only the first is kept

std::string EventPacket::Text() const {
    // An Event with bytes and id 7 gives 4, then 2 + 3 = 5, then 1- and 7: "451-7" before the
    // arguments.
    std::string text{message, static_cast<char>('0' + kind + (bytes ? withBytes : 0))};
    if (bytes) text += "1-";
    if (id) text += std::to_string(*id);
    return text + arguments;
}

static std::optional<uint64_t> TakeNumber(std::string_view& text) {
    uint64_t number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Without leading digits, or with a number beyond 64 bits, the text stays untouched.
    if (error != std::errc()) return {};
    text.remove_prefix(static_cast<size_t>(end - text.data()));
    return number;
}

EventReader::Found EventReader::Take(std::string text, bool binary) {
    if (binary) {
        if (missing == 0) return Found::Garbage;
        if (!packet.bytes) packet.bytes = std::move(text);
        return --missing == 0 ? Found::Packet : Found::Nothing;
    }
    if (missing > 0 || text.empty()) return Found::Garbage;
    packet = {};
    std::string_view rest = text;
    char transport = rest.front();
    rest.remove_prefix(1);
    if (transport == '0') packet.arguments = rest;
    if (transport != message) return transport == '0' ? Found::Hello : transport == '2' ? Found::Ping : Found::Nothing;

    int kind = rest.empty() ? -1 : rest.front() - '0';
    if (kind < EventPacket::Connect || kind > EventPacket::Answer + withBytes) return Found::Garbage;
    rest.remove_prefix(1);
    if (kind > EventPacket::Refused) {
        kind -= withBytes;
        std::optional<uint64_t> count = TakeNumber(rest);
        if (!count || *count > mostBytes || !rest.starts_with('-')) return Found::Garbage;
        rest.remove_prefix(1);
        // Set only after the checks, so that a rejected text leaves nothing to wait for. With 0,
        // the packet is complete at once.
        missing = *count;
    }
    packet.kind = static_cast<EventPacket::Kind>(kind);
    packet.id = TakeNumber(rest);
    packet.arguments = rest;
    return missing ? Found::Nothing : Found::Packet;
}
