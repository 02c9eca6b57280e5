#include "game/social/guild/chat/GuildChatSender.h"

#include "engine/motion/Tween.h"
#include "game/net/APIManager.h"
#include "proto/chat_api.pb.h"

static constexpr int mostAttempts = 3;

void GuildChatSender::Say(const Request& line, Answer answer) {
    lines.push_back({std::make_shared<Request>(line), std::move(answer)});
    if (lines.size() == 1) Next(mostAttempts);
}

void GuildChatSender::Next(int attempts) {
    APIManager::Instance().Send(
        *this, *lines.front().request, [this](const Reply& reply) { Done(ErrorCode::Success, &reply); },
        [this, attempts](ErrorCode code, const std::string&, const Reply* reply) {
            if (reply || attempts < 2) return Done(code, reply);
            Tween::After(1, [this, attempts] { Next(attempts - 1); }).RealTime().On(*this);
        });
}

void GuildChatSender::Done(ErrorCode code, const Reply* reply) {
    Answer answer = std::move(lines.front().answer);
    lines.pop_front();
    if (!lines.empty()) Next(mostAttempts);
    if (answer) answer(code, reply);
}
