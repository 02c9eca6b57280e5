// The rankings by score that the game server keeps for seasons: the best hundred, the player's own place, and those of their friends.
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
    std::string FacebookName, FacebookId;            // empty if the player has none

    std::string Name() const;                        // FacebookName, or else "Player.123" in the game's language
};

class RankingModel : public Manager<RankingModel> {
public:
    struct Ranking {
        std::vector<LeaderboardEntry> Best;          // places 1, 2, 3 and so on, without a gap
        std::optional<LeaderboardEntry> Me;          // none if the player has no score there
    };
    using Entries = std::vector<LeaderboardEntry>;
    using Answered = std::function<void(bool success)>;

    // The server's last answer; null before the first, and after Forget.
    const Ranking* Find(const std::string& activityId) const;
    void RequestActivityRankingListFromServer(const std::string& activityId, Answered done);
    // The player and their friends, with their places among all; null if the server couldn't be asked.
    void RequestFriends(const std::string& activityId, std::function<void(const Entries*)> done);
    void CommitRankScore(const std::string& activityId, int score, Answered done = {});   // the server keeps the highest
    void Forget();                                   // called when another save or player has been loaded

private:
    std::map<std::string, Ranking> rankList;
};

// Places have changed, or are known now.
struct RankingChangedEvent {};
