// What everybody may see of other players: their names, looks and successes.
#pragma once

#include "engine/core/Manager.h"
#include "game/social/guild/GuildMessages.h"

#include <map>
#include <memory>
#include <set>

class PlayerInfoModel : public Manager<PlayerInfoModel> {
public:
    using Info = std::shared_ptr<const Protocol::SQueryUserInfo>;   // null if it isn't available

    // Calls `done` at once if the player is known, else when the server has answered. Calls for the same player share one request. Pass
    // OwnedBy(*this, ...).
    void GetUserInfo(uint64_t id, std::function<void(Info)> done);
    bool IsUnknown(uint64_t id) const { return unknown.contains(id); }   // the server has said that there is no such player
    void Clear();

private:
    void Created() override;

    std::map<uint64_t, Info> userInfoList;
    std::map<uint64_t, std::vector<std::function<void(Info)>>> pending;
    std::set<uint64_t> unknown;
};
