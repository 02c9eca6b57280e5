/*
 * Opens no waiting window, so IsOpening stays false even after OpenWindow.
 */
#include "game/ui/windows/WaitingManager.h"

void WaitingManager::OpenWindow(float, float) {}

void WaitingManager::CloseWindow() {}

bool WaitingManager::IsOpening() const { return false; }
