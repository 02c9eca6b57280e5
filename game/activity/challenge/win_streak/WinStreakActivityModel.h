// Levels won in a row bring boosts for the next one.
#pragma once

#include "engine/core/Manager.h"

enum class BoostTypeEnum;

class WinStreakActivityModel : public Manager<WinStreakActivityModel> {
public:
    bool IsActivityOpened() const;
    std::string ActivityId() const;
    std::string GetResFolder() const;                       // where its windows lie
    std::vector<BoostTypeEnum> GetActivedBuffs() const;     // what the player has now
    bool IsHaveBuff(BoostTypeEnum boost) const;
    float GetActivedPercent() const;                        // of the way to them
    int GetLevelCountLimitWithReward() const;
    int GetWinLevelContinuousAmount() const;

    // The row is put aside while a level runs.
    void SaveCurrentWinCount();
    void RecoveryWinCount();
    void ResetSaveWinCount();
};
