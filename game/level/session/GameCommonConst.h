// Numbers that the whole level agrees on.
#pragma once

namespace GameCommonConst {

constexpr int C_EntranceCount = 2;               // of a kitchen, for its guests
constexpr int C_MaxUpgradeLevel = 3;             // of a food, stove or plate; drawings have the levels 0 to 3
constexpr int C_MaxComboCount = 5;               // then a combo starts again from 1
constexpr int C_MaxPhase = 2;                    // of a stove: raw, done, burnt
constexpr int C_AddCustomerCountOnce = 3, C_AddGameTimeOnce = 30;               // guests and seconds of a paid chance
constexpr int C_AddCustomerCountOnceVideo = 1, C_AddGameTimeOnceVideo = 15;     // and of one for a video
constexpr int C_UseSecondChanceVideoLimit = 3;
constexpr int C_MaxSecondChanceBoostTime = 3;    // further chances in an endless level; then it is over
constexpr float C_CustomerHappyDuration = 2, C_CustomerShowtimeDuration = 3;    // seconds

}  // namespace GameCommonConst
