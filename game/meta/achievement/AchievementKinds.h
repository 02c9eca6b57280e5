// What an achievement can count.
#pragma once

#include "engine/core/Signal.h"

struct AchievementConfig;
enum class EAchievementType;

// It counts as long as the subscription lasts. Of an unknown kind nothing is ever counted.
[[nodiscard]] Subscription CountForAchievement(const AchievementConfig& row);
// Of a sum each star takes its part. Levels in a row, the most in one level and what he owns stay as they are.
bool IsSum(EAchievementType type);
