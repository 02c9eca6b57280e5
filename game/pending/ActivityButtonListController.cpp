#include "game/activity/framework/ActivityButtonListController.h"

Routine ActivityButtonListController::ReloadFromData() { co_return; }
