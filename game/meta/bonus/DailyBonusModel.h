// A present for each day: seven of them, one day after the other, then anew; who misses a day begins anew too. Days turn at midnight
// UTC.
#pragma once

#include "engine/core/Manager.h"

struct DailyBonusConfig;

class DailyBonusModel : public Manager<DailyBonusModel> {
public:
    static constexpr int DailyDays = 7;
    enum class BonusState { NotCanClaim, CanClaim, NextDayCanClaim };

    bool ShouldShowDailyBonusIcon() const;
    int CheckConsecutiveLoginDays();                         // how many days in a row he has come, today included
    BonusState GetDailyBonusState(int day);                  // from 1 on
    int ShowDay();                                           // the one that can be claimed today, or else tomorrow
    bool BeginsAnew();                                       // he has missed a day, and is at the first one again
    bool CheckIsHaveCanClaim();                              // and shows the red point
    bool CheckDailyBonus();                                  // opens the calendar when something waits; true when it did
    // Grants today's, and saves that. 0 when there is none, else the day. `ratio`: 2 after a video.
    int ClaimBonus(int ratio);

    static const DailyBonusConfig* Row(int day);             // null when the table is shorter
    static int RewardId(const DailyBonusConfig& row);        // what it is among all rewards
};
