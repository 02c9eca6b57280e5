// The fortune wheel: ten sectors, the last one is the jackpot. The first turn of a day is free, each further one costs more coins.
#pragma once

#include "engine/core/Manager.h"
#include "game/economy/RewardUtils.h"

struct FortuneWheelConfig;
struct FortuneWheelWeightConfig;

class SpinModel : public Manager<SpinModel> {
public:
    static constexpr int Sectors = 10, Jackpot = Sectors - 1;

    bool TablesComplete() const;                             // otherwise there is no wheel
    int TodayCount() const;                                  // turns since the day of the wheel began
    static int64_t Now();                                    // the server's time, or this device's while there is no server
    int64_t NextDay() const;                                 // when the day of the wheel ends, and a further turn is free
    int Price(int turns) const;                              // of the next turn, or of the next five together

    // Takes the coins and gives the rewards before anything turns. Returns the sectors to show; none if there are too few coins,
    // or the tables are incomplete.
    std::vector<int> Spin(int turns);
    RewardList RewardsOf(int sector) const;

private:
    std::vector<const FortuneWheelConfig*> SectorRows() const;
    int64_t LastReset() const;
    const FortuneWheelWeightConfig* Group() const;
    int Draw(const FortuneWheelWeightConfig& group) const;
};
