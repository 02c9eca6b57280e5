#include "game/activity/Easter2020ActivityModel.h"

bool Easter2020ActivityModel::IsActivityOpened() const { return false; }

bool Easter2020ActivityModel::IsActivityInReward() const { return false; }
