// How the guilds stand against one another: the league that runs, the rankings, and what the player's levels bring his guild.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"
#include "engine/motion/Tween.h"
#include "game/social/guild/GuildMessages.h"

#include <map>
#include <memory>

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}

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
    void SetRedPoint();                                                  // a league has begun that the player has not seen

    // -- What finished leagues have brought the player, also when he has left that guild
    struct Reward {
        int league = 0;
        int64_t tier = 0;                                                // in which his guild played
        int change = 0;                                                  // 1 it rose, 0 it stayed, -1 it fell
        OrderedMap<int, int> Goods() const;
    };
    const Reward* NextReward() const { return rewards.empty() ? nullptr : &rewards.front(); }   // null: nothing waits
    void SetRewards(const google::protobuf::RepeatedPtrField<Protocol::LeagueRewardInfo>& listed);
    // It is the player's as soon as the server agrees; only then `done` runs.
    void GetReward(const Reward& reward, std::function<void()> done);

    // A level counts for the guild's task, as far as it has not been told before: it may end more than once. It is told until the
    // server has heard it.
    void SendInfo(LevelResult& result);

private:
    void Take(const Protocol::LeagueInfo& info);
    void JoinLeague(std::function<void(Info)> done);
    void Claim(const Reward& reward, std::function<void()> done, uint64_t player, int attempts);
    void RefreshRewards();
    void Count(const std::map<int, int>& amounts);                       // by task, whichever it is
    int64_t Change() const;                                              // when the week ends, or the next one begins, in seconds; 0: nobody knows
    bool KnowsTask() const;                                              // that counts at the moment, if any
    void Choose();                                                       // of what waits, that which counts in this league
    void Report();
    void TryLater();

    Info mBaseInfo;
    bool toldMember = false;                                             // it was asked for by a guild's member
    std::vector<Reward> rewards;                                         // the oldest first
    uint64_t lastNumber = 0;                                             // of a report: the server takes each once
    bool reporting = false;
    Tween again;                                                         // what waits is tried once more then
};
