// What everybody may see of other players: their names, looks and successes.
#pragma once

#include "engine/core/Manager.h"
#include "game/net/ErrorCode.h"
#include "game/social/guild/GuildMessages.h"

#include <map>
#include <memory>
#include <set>

class PlayerInfoModel : public Manager<PlayerInfoModel> {
public:
    using Info = std::shared_ptr<const Protocol::SQueryUserInfo>;   // null when it cannot be had

    // At once when it is known, else as soon as the server has answered; several who ask for one player share the answer. Say
    // OwnedBy(*this, ...).
    void GetUserInfo(uint64_t id, std::function<void(Info)> done);
    // He likes what somebody wears: once, which the server sees to. Who opens that card again sees it there.
    void Like(uint64_t id, std::function<void(ErrorCode)> done);
    bool HasLiked(uint64_t id) const { return liked.contains(id); }
    bool IsUnknown(uint64_t id) const { return unknown.contains(id); }   // the server has said so
    void Clear();

private:
    std::map<uint64_t, Info> UserInfoList;
    std::map<uint64_t, std::vector<std::function<void(Info)>>> asked;
    std::set<uint64_t> liked, unknown;
};
