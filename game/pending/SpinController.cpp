/*
 * Reports the spin as closed at all times.
 */
#include "game/meta/bonus/SpinController.h"

bool SpinController::IsOpen() { return false; }
