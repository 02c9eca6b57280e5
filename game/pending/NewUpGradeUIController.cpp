/*
 * Opens no upgrade window and returns null.
 */
#include "game/world/NewUpGradeUIController.h"

NewUpGradeUIController* NewUpGradeUIController::Open() { return nullptr; }
