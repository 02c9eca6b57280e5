// What everybody may see of other players: their names, looks and successes.
#pragma once

#include "engine/core/Manager.h"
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
    bool IsUnknown(uint64_t id) const { return unknown.contains(id); }   // the server has said so
    void Clear();

private:
    void Created() override;

    std::map<uint64_t, Info> UserInfoList;
    std::map<uint64_t, std::vector<std::function<void(Info)>>> asked;
    std::set<uint64_t> unknown;
};
