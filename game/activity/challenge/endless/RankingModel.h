// The rankings by score that the game server keeps for seasons: the best hundred, the player's own place, and those of his friends.
#pragma once

#include "engine/core/Manager.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

struct LeaderboardEntry {
    uint64_t PlayerId = 0;
    int Score = 0, Rank = 0;                         // places count from 1
    std::string FacebookName, FacebookId;            // empty: he has none

    std::string Name() const;                        // who has none is called by his number
};

class RankingModel : public Manager<RankingModel> {
public:
    struct Ranking {
        std::vector<LeaderboardEntry> Best;          // places 1, 2, 3 and so on, without a gap
        std::optional<LeaderboardEntry> Me;          // none: he has no score there
    };
    using Entries = std::vector<LeaderboardEntry>;
    using Answered = std::function<void(bool success)>;

    // As the server has told it last in this run; null before that.
    const Ranking* Find(const std::string& activityId) const;
    void RequestActivityRankingListFromServer(const std::string& activityId, Answered done);
    // Friends and himself, with their places among all; null when it could not be asked.
    void RequestFriends(const std::string& activityId, std::function<void(const Entries*)> done);
    void CommitRankScore(const std::string& activityId, int score, Answered done = {});   // the server keeps the highest
    void Forget();                                   // somebody else plays now

private:
    std::map<std::string, Ranking> rankList;
};

// Places have changed, or are known now.
struct RankingChangedEvent {};
