// A present for each day, seven in a row. After the seventh, and after a missed day, the first one comes again. Days begin at midnight UTC.
#pragma once

#include "engine/core/Manager.h"

struct DailyBonusConfig;

class DailyBonusModel : public Manager<DailyBonusModel> {
public:
    static constexpr int DailyDays = 7;
    enum class BonusState { NotCanClaim, CanClaim, NextDayCanClaim };

    bool ShouldShowDailyBonusIcon() const;
    int CheckConsecutiveLoginDays();                         // on how many days in a row the player has come, today included
    BonusState GetDailyBonusState(int day);                  // from 1 on
    int ShowDay();                                           // the one that can be claimed today, or else tomorrow
    bool IsBackAtFirstDay();                                 // a day was missed, and the first one comes again; ask before ClaimBonus
    bool CheckIsHaveCanClaim();                              // and updates the red point
    bool CheckDailyBonus();                                  // opens the calendar if something can be claimed; true if it did
    // Gives today's present, and saves. Returns its day, or 0 if there is none. `ratio`: 2 after a video.
    int ClaimBonus(int ratio);

    static const DailyBonusConfig* Row(int day);             // null when the table is shorter
    static int RewardId(const DailyBonusConfig& row);        // the id of the reward
};
