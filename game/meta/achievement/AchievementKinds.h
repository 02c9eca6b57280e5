// What an achievement can count.
#pragma once

#include "engine/core/Signal.h"

struct AchievementConfig;

// Counts while the subscription lasts. For an unknown type nothing is ever counted.
[[nodiscard]] Subscription CountForAchievement(const AchievementConfig& row);
