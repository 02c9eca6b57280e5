#include "game/shop/prompts/BoostRecommendModel.h"

void BoostRecommendModel::AddContinuousFailureNum() {}

void BoostRecommendModel::RecoverContinuousFailureNum() {}

Routine BoostRecommendModel::CheckOpenBoostRecommendNotice(LevelCollection&) { co_return; }
