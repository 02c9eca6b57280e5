/*
 * Reports the activity as closed, with an empty activity id.
 */
#include "game/activity/HalloweenCandyModel.h"

bool HalloweenCandyModel::IsActivityOpened() const { return false; }

std::string HalloweenCandyModel::ActivityId() const { return {}; }
