// A present for completing all three tasks of a day: gems or boosts, to be drawn together with the tasks. Nothing draws or pays it now.
#pragma once

#include <utility>

enum class DailyTaskBonusState { CLAM, ENDED, ONTASK };      // can be claimed, was claimed, not yet

namespace TaskBonus {

DailyTaskBonusState GetDailyTaskBonusState();
void RefreshDailyBonus();
std::pair<int, int> GetDailyTaskBonus();                     // reward id and amount; both 0 if there is none
bool ClaimDailyTaskBonusReward();                            // false when it cannot be claimed

}  // namespace TaskBonus
