#include "game/net/APIBody.h"

#include "engine/data/Ciphers.h"
#include "engine/data/Gzip.h"

static constexpr size_t worthPacking = 1024;

APIBody APIBody::Seal(std::string message, bool mayPack, std::string_view secret) {
    APIBody body;
    body.gzip = mayPack && message.size() > worthPacking;
    if (body.gzip) message = Gzip(message);
    body.bytes = ApplyRc4(message, secret).value_or("");
    return body;
}

std::optional<std::string> APIBody::Open(std::string_view secret) const {
    std::optional<std::string> message = ApplyRc4(bytes, secret);
    if (message && !message->empty() && gzip) return Gunzip(*message);
    return message;
}
