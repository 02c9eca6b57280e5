// The player's progress with a world's stars. Each of the three steps pays once, when all levels have that star.
#pragma once

#include <array>
#include <string>

struct WorldConfig;

class WorldProgress {
public:
    explicit WorldProgress(const WorldConfig& world);       // counts what has been won until now

    int GetCurrStarStep() const;                            // the first that is not paid yet: 1 to 3; -1 = all are
    bool CanClaimReward() const;                            // whether that step can be claimed
    int Amount(int step) const { return amounts[static_cast<size_t>(step - 1)]; }
    const std::string& Rewards(int step) const;             // as the tables write them

    const WorldConfig* mWorldConfig;
    bool isUnlock = false;
    int totalLevelAmount = 0;

private:
    std::array<int, 3> amounts{};                           // levels with one, two and three stars
};
