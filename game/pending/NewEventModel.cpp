/*
 * Asks for no update info, and leaves the model as it was.
 */
#include "game/activity/framework/NewEventModel.h"

void NewEventModel::GetUpdateInfo() {}
