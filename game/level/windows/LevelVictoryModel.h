// What a won level pays. It is booked and saved in the moment in which the level is won; the windows that follow only show it.
#pragma once

#include "engine/core/Manager.h"

class LevelCollection;
struct ItemChangeReasonArgs;

class LevelVictoryModel : public Manager<LevelVictoryModel> {
public:
    void SaveResult(LevelCollection& level);         // once for each try
    bool CanGetTodayDoubleIncome() const;            // the player has come far enough for the video that doubles the coins
    // False: there is no video, and nothing is called. The coins are booked also when nobody waits for `done` any more.
    bool DoubleCoins(LevelCollection& level, std::function<void(bool watched)> done);

private:
    void SaveOrdinary(LevelCollection& level, const ItemChangeReasonArgs& reason);
};
