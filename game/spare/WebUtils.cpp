#include "game/spare/WebUtils.h"

#include "engine/net/Http.h"

void Utils::WWWLoadText(Object& owner, const std::string& url, std::function<void(const std::string&)> answer) {
    auto tell = [answer = std::move(answer)](HttpReply reply) { answer(reply.Ok() ? reply.body : ""); };
    Http::Instance().Send(owner, {.url = url}, std::move(tell));
}
