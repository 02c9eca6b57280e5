// The player's progress with a world's three stars. Each star takes a number of won levels whose ids end in its own number: 1011 counts for
// the first. Stars are claimed in order, and each pays once.
#pragma once

#include <array>
#include <string>

struct WorldConfig;

class WorldProgress {
public:
    explicit WorldProgress(const WorldConfig& world);       // counts what has been won until now

    int GetCurrStarStep() const;                            // the first star that is not paid yet: 1 to 3; -1 = all are
    bool CanClaimReward() const;                            // whether that star can be claimed
    int Amount(int step) const { return amounts[static_cast<size_t>(step - 1)]; }
    const std::string& Rewards(int step) const;             // as the tables write them

    const WorldConfig* mWorldConfig;
    bool isUnlock = false;
    int totalLevelAmount = 0;

private:
    std::array<int, 3> amounts{};                           // won levels ending in 1, 2 and 3
};
