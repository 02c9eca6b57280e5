#include "game/activity/framework/ActivityModel.h"

void ActivityModel::RequestActivityInfosFromServer() {}

void ActivityModel::TryPullActivityRes() {}

void ActivityModel::CheckActivityResState() {}
