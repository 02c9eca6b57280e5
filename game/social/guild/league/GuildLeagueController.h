// The league's page: the guild's tier, what counts this week, and how ten guilds stand.
#pragma once

#include "engine/core/Component.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "views/GuildLeagueView.h"

class GuildListCellView;

class GuildLeagueController : public Component {
public:
    void Init(std::shared_ptr<Protocol::GuildInfo> guild);   // it loads when the page is seen
    // A guild in a ranking.
    static void ShowEntry(GuildListCellView& cell, const Protocol::GuildLeaderBoardEntry& entry, int place, bool own);

    // In which part of the ranking a place lies: 1 rises, 0 stays, -1 falls.
    struct Zones {
        int rise = 0, keep = 0, drop = 0;
        int Of(int place) const { return place < rise ? 1 : place < rise + keep ? 0 : -1; }
    };
    static Zones ReadZones(const Protocol::LeagueInfo* league, int guilds);

private:
    void Created() override;
    void OnEnabled() override { Refresh(); }
    void Step() override;
    void Refresh();
    void RefreshIn(float seconds);                           // if the page is still seen then
    void RefreshBase();
    void RefreshRank();
    void AddZone(int type);
    Routine CheckRankAnimation(Ref<Node> old, int from, int to, int pointsBefore);
    void ScrollTo(const Node& row);
    void OnClickGoButton();

    GuildLeagueView view;
    std::shared_ptr<Protocol::GuildInfo> mMyGuildInfo;
    GuildLeagueModel::Info mBaseInfo;
    GuildLeagueModel::Ranking mRankInfo;
    std::vector<Ref<Node>> mDic;                             // the guilds' rows, the first one leads
    int64_t mLevel = 0;                                      // the tier whose rewards are shown
    bool CanRefresh = true;
    Tween again;
};
