// The guild's own page: its badge on a banner, and its members on a podium, the highest contribution first.
#pragma once

#include "engine/core/Component.h"
#include "game/social/guild/GuildMessages.h"
#include "views/GuildMembersView.h"

#include <memory>
#include <vector>

class MemberShowCellView;

class GuildMainInfoController : public Component {
public:
    void Init(std::shared_ptr<Protocol::GuildInfo> guild);

private:
    void Created() override;
    void OnEnabled() override;
    void Show(MemberShowCellView& cell, size_t place);
    void OnClickTopGuild();

    // One for the leader and managers, and one for all other members.
    void ShowManagerGuide();
    void ShowMemberGuide(int step);

    GuildMembersView view;
    std::shared_ptr<Protocol::GuildInfo> info;
    std::vector<const Protocol::GuildMemberInfo*> memberInfos;
    bool canManage = false;
};
