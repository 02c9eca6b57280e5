/*
 * Opens no notice for whichever number is passed, and returns null.
 */
#include "game/lobby/Notice3Controller.h"

Notice3Controller* Notice3Controller::Open(int) { return nullptr; }
