// How the guilds stand against one another: the league that runs, the rankings, and what the player's levels bring his guild.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"
#include "game/social/GuildMessages.h"

#include <memory>

class Image;
class LevelResult;
struct TaskTypeConfigs;

class GuildLeagueModel : public Manager<GuildLeagueModel> {
public:
    using Info = std::shared_ptr<const Protocol::LeagueInfo>;            // null when it cannot be had
    using Ranking = std::shared_ptr<const Protocol::SGetGuildLeaderBoard>;
    enum Board : uint32_t { OwnLeague = 0, BestGuilds = 1 };

    // Asks the server. Whoever wants an answer also signs the guild up, and gets it in any case: say OwnedBy(*this, ...).
    void GetBaseInfo(std::function<void(Info)> done = {});
    void GetRankInfo(Board board, std::function<void(Ranking)> done);
    void Clear();

    const Info& BaseInfo() const { return mBaseInfo; }                   // the last answer
    int64_t GetID() const;                                               // of the league that runs; 0: none
    bool IsOpen() const;                                                 // one runs, or is planned
    const TaskTypeConfigs& Task() const;                                 // what counts at the moment
    void SetLeagueTaskIcon(Image& image) const;
    void SetRedPoint();                                                  // a league has begun that he has not seen

    // -- What a finished league has brought
    int award_league_id() const { return award; }                        // 0: nothing waits
    void SetAward(int league);
    // The rewards are his as soon as the server agrees; only then `done` gets true.
    void GetReward(int league, OrderedMap<int, int> rewards, std::function<void(bool)> done);

    // A level counts for the guild's task, as far as it has not been told before: it may end more than once.
    void SendInfo(LevelResult& result);

private:
    void Take(const Protocol::LeagueInfo& info);
    void JoinLeague(std::function<void(Info)> done);
    void Claim(int league, OrderedMap<int, int> rewards, std::function<void(bool)> done, int attempts);

    Info mBaseInfo;
    int award = 0;
};
