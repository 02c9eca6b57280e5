// All about the player's guild: its description, its members, and what its leaders can do with them.
#pragma once

#include "game/social/guild/GuildMessages.h"
#include "game/ui/windows/UIWindow.h"
#include "views/GuildInformationUIView.h"

#include <memory>
#include <vector>

class MemberListCellView;

class GuildInformationUIController : public WindowOf<GuildInformationUIView> {
public:
    static void Open(std::shared_ptr<Protocol::GuildInfo> guild);
    static std::string GetTimeString(int64_t seconds);       // "3 hours ago"

    // What a member with the post `own` can do with one with the post `other`.
    struct Powers {
        bool appoint = false, stepDown = false, kick = false;
        bool Any() const { return appoint || stepDown || kick; }
    };
    static Powers PowersOf(int own, int other);

private:
    void PrivateAwake() override;
    void Refresh();
    void ShowMember(MemberListCellView& cell, size_t place);
    void Ask(const char* question, uint64_t uid, std::function<void()> action);
    void Appoint(uint64_t uid, bool set);
    void Kick(uint64_t uid);
    void OnClickLeave();
    void BeginGuide();
    void ShowGuide(int part);

    std::shared_ptr<Protocol::GuildInfo> guildInfo;
    std::vector<const Protocol::GuildMemberInfo*> memberInfos;   // those who have helped most come first
    int myJob = 0;
    uint64_t expandedMember = 0;                             // the member whose buttons are shown
};
