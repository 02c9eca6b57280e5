#include "game/meta/bonus/DailyBonusModel.h"

bool DailyBonusModel::ShouldShowDailyBonusIcon() const { return false; }

bool DailyBonusModel::CheckIsHaveCanClaim() { return false; }
