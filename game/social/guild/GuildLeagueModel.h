// The competition between guilds: the current league, the rankings, and what the player's levels add to the guild's result.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/OrderedMap.h"
#include "engine/motion/Tween.h"
#include "game/social/guild/GuildMessages.h"

#include <map>
#include <memory>

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}

class Image;
struct TaskTypeConfigs;

class GuildLeagueModel : public Manager<GuildLeagueModel> {
public:
    using Info = std::shared_ptr<const Protocol::LeagueInfo>;            // null if it isn't available
    using Ranking = std::shared_ptr<const Protocol::SGetGuildLeaderBoard>;
    enum Board : uint32_t { OwnLeague = 0, BestGuilds = 1 };

    // Asks the server. With `done`, it also signs the guild up for the league, and always calls `done`: pass OwnedBy(*this, ...).
    void GetBaseInfo(std::function<void(Info)> done = {});
    void GetRankInfo(Board board, std::function<void(Ranking)> done);
    void Clear();

    const Info& BaseInfo() const { return baseInfo; }                    // the last answer
    Info MembersInfo() const { return askedAsMember ? baseInfo : nullptr; }   // who has no guild is told of no league
    int64_t GetID() const;                                               // of the current league; 0: none
    bool IsOpen() const;                                                 // a league is running or planned
    const TaskTypeConfigs& Task() const;                                 // what counts at the moment
    void SetLeagueTaskIcon(Image& image) const;
    void SetRedPoint();                                                  // marks a league that the player hasn't seen yet

    // -- Rewards for the player from finished leagues, even if they have left that guild
    struct Reward {
        int league = 0;
        int64_t tier = 0;                                                // in which the guild played
        int change = 0;                                                  // 1 it rose, 0 it stayed, -1 it fell
        OrderedMap<int, int> Goods() const;
    };
    const std::vector<Reward>& Rewards() const { return rewards; }       // the oldest first
    void SetRewards(const google::protobuf::RepeatedPtrField<Protocol::LeagueRewardInfo>& listed);
    // The reward is booked as soon as the server agrees. `done` hears whether it came.
    void GetReward(const Reward& reward, std::function<void(bool)> done);
    bool IsGettingReward() const { return !claim.expired(); }

    // Counts what a level has brought for each task. The report is repeated until the server has received it.
    void SendInfo(const std::map<int, int>& amounts);

private:
    void SetBaseInfo(const Protocol::LeagueInfo& info);
    void JoinLeague(std::function<void(Info)> done);
    void Claim(const Reward& reward, std::function<void(bool)> done, uint64_t player, int attempts);
    void RefreshRewards();
    int64_t NextChange() const;                                          // end of this week or start of the next, in seconds; 0: unknown
    bool IsTaskKnown() const;                                            // whether it is known which task counts now, if any
    void SelectReports();                                                // keeps those of the waiting reports that count in this league
    void SendNextReport();
    void RetryLater();

    Info baseInfo;
    bool askedAsMember = false;                                          // baseInfo was requested by a member of a guild
    std::vector<Reward> rewards;
    std::weak_ptr<const int> claim;                                      // lives as long as a request for a reward
    uint64_t lastNumber = 0;                                             // of a report; the server accepts each number once
    bool reporting = false;
    Tween retry;                                                         // the next attempt to send the waiting reports
};
