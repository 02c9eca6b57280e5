// What a won level pays. It is booked and saved as soon as the level is won; the windows that follow show it, and add only what a
// video doubles.
#pragma once

#include "engine/core/Manager.h"

class LevelCollection;
struct ItemChangeReasonArgs;

class LevelVictoryModel : public Manager<LevelVictoryModel> {
public:
    void SaveResult(LevelCollection& level);         // once for each try
    // Returns false if there is no video; `done` isn't called then. The coins are booked even if the window that passed `done` is closed.
    bool DoubleCoins(LevelCollection& level, std::function<void(bool watched)> done);

private:
    bool CanGetTodayDoubleIncome() const;            // whether the player has got far enough for that video
    void SaveOrdinary(LevelCollection& level, const ItemChangeReasonArgs& reason);
};
