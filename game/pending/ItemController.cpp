/*
 * Refresh draws nothing, and Mix reports that no mixing took place.
 */
#include "game/ui/windows/ItemController.h"

void ItemController::Refresh(int, int) {}

bool ItemController::Mix() { return false; }
