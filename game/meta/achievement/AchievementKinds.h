// What an achievement can count.
#pragma once

#include "engine/core/Signal.h"

struct AchievementConfig;

// It counts as long as the subscription lasts. Of an unknown kind nothing is ever counted.
[[nodiscard]] Subscription CountForAchievement(const AchievementConfig& row);
