/*
 * SetData ignores the key it is given and leaves the red point alone.
 */
#include "game/lobby/RedPointController.h"

void RedPointController::SetData(const std::string&) {}
