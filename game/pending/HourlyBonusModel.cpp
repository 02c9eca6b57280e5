#include "game/meta/bonus/HourlyBonusModel.h"

void HourlyBonusModel::Init() {}
