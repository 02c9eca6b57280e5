// Sends a guild request while the player waits for the answer.
#pragma once

#include "game/core/OwnedBy.h"
#include "game/net/APIManager.h"
#include "game/social/guild/GuildHelper.h"
#include "game/ui/windows/WaitingManager.h"

// The waiting overlay belongs to `window`: it closes with the answer, with that window, or after a time-out. The answer goes to
// `owner`: a manager, if it must arrive even when the window has closed. Errors are shown to the player, after `failed`.
template <class Request, class OnReply>
void AskGuild(Object& window, Object& owner, const Request& request, OnReply onReply, std::function<void()> failed = {}) {
    using Reply = APIManager::ReplyOf<OnReply>;
    auto waits = std::make_shared<bool>(true);
    auto endWait = OwnedBy(window, [waits] { if (*waits) WaitingManager::Instance().CloseWindow(); });
    WaitingManager::Instance().OpenWindow(30, 1, window, [waits] { *waits = false; });
    APIManager::Instance().Send(
        owner, request,
        [endWait, onReply = std::move(onReply)](const Reply& reply) {
            endWait();
            onReply(reply);
        },
        [endWait, failed = std::move(failed)](ErrorCode code, const std::string&, const Reply*) {
            endWait();
            if (failed) failed();
            GuildHelper::Instance().ShowErrorTip(code);
        });
}

template <class Request, class OnReply>
void AskGuild(Object& window, const Request& request, OnReply onReply, std::function<void()> failed = {}) {
    AskGuild(window, window, request, std::move(onReply), std::move(failed));
}
