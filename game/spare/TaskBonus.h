// A present for who has done all three tasks of a day: gems or boosts, drawn anew with the tasks. Nothing draws or pays it now.
#pragma once

#include <utility>

enum class DailyTaskBonusState { CLAM, ENDED, ONTASK };      // can be claimed, was claimed, not yet

namespace TaskBonus {

DailyTaskBonusState GetDailyTaskBonusState();
void RefreshDailyBonus();
std::pair<int, int> GetDailyTaskBonus();                     // reward and amount; 0 of 0 when there is none
bool ClaimDailyTaskBonusReward();                            // false when it cannot be claimed

}  // namespace TaskBonus
