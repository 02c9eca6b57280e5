#include "game/activity/checkchain/CheckChainModel.h"

bool CheckChainModel::checking() const { return false; }

bool CheckChainModel::canContinue() const { return false; }

void CheckChainModel::ContinueCheck() {}
