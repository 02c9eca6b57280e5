#include "game/core/WebUtils.h"

#include "engine/net/Http.h"

void Utils::WWWLoadText(Object& owner, const std::string& url, std::function<void(const std::string&)> answer) {
    Http::Instance().Send(owner, {.url = url}, [answer = std::move(answer)](HttpReply reply) { answer(reply.Ok() ? reply.body : ""); });
}
