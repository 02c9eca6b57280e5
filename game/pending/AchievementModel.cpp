#include "game/meta/achievement/AchievementModel.h"

void AchievementModel::Init() {}

void AchievementModel::RefreshAllEventListene() {}

bool AchievementModel::ShouldShowAchievementIcon() const { return false; }
