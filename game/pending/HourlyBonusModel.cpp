/*
 * Keeps the hourly bonus icon hidden; Init sets up nothing.
 */
#include "game/meta/bonus/HourlyBonusModel.h"

void HourlyBonusModel::Init() {}

bool HourlyBonusModel::ShouldShowHourlyBonusIcon() const { return false; }
