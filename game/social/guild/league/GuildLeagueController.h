// The league's page: the guild's tier, this week's task, and the ranking of the guilds that it competes with.
#pragma once

#include "engine/core/Component.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "views/GuildLeagueView.h"

class GuildListCellView;

class GuildLeagueController : public Component {
public:
    void Init(std::shared_ptr<Protocol::GuildInfo> guild);   // loads once the page is visible
    // Fills in the row of a guild in a ranking.
    static void ShowEntry(GuildListCellView& cell, const Protocol::GuildLeaderBoardEntry& entry, int place, bool own);

    // The number of guilds that rise, stay and fall. `Of` a place: 1 rises, 0 stays, -1 falls.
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
    void RefreshIn(float seconds);                           // if the page is still visible then
    void RefreshBase();
    void RefreshRank();
    void AddZone(int change);
    struct Standing {
        int place = 0, points = 0;
    };
    std::optional<Standing> LastSeen(int place) const;
    Routine CheckRankAnimation(Ref<Node> old, Standing before, int to);
    void ScrollTo(const Node& row);
    void OnClickGoButton();

    GuildLeagueView view;
    std::shared_ptr<Protocol::GuildInfo> myGuildInfo;
    GuildLeagueModel::Info baseInfo;
    GuildLeagueModel::Ranking rankInfo;
    std::vector<Ref<Node>> rows;                             // the guilds' rows, the leader first
    int64_t level = 0;                                       // the tier whose rewards are shown
    bool canRefresh = true;
    Tween refreshTimer;
};
