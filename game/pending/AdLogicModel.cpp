#include "game/services/ads/AdLogicModel.h"

void AdLogicModel::GetRemotoConfig() {}
