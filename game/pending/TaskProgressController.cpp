/*
 * Deactivates its own node on creation, so no task progress shows.
 */
#include "game/meta/dailytask/TaskProgressController.h"

#include "engine/core/Node.h"

void TaskProgressController::Created() { Owner().SetActive(false); }
