#include "game/level/windows/BoostModel.h"

void BoostModel::Refresh(bool) {}

bool BoostModel::IsRecommend(BoostTypeEnum, const LevelStartModel&) { return false; }
