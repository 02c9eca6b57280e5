/*
 * Accepts a key box model but neither keeps nor draws it.
 */
#include "game/world/KeyBoxController.h"

void KeyBoxController::Init(KeyBoxmodel) {}

void KeyBoxController::Refresh() {}
