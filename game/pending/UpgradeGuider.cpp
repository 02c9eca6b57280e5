/*
 * Holds back the food, steak grill and steak plate guides by answering false for each.
 */
#include "game/guide/tutorial/UpgradeGuider.h"

bool UpgradeGuider::CanShowUpgradeFoodGuider() const { return false; }

bool UpgradeGuider::CanShowSteakGrillGuider() const { return false; }

bool UpgradeGuider::CanShowSteakPlateGuider() const { return false; }
