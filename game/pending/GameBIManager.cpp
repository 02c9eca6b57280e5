/*
 * Accepts each level entry with its retry flag and records nothing.
 */
#include "game/boot/GameBIManager.h"

void GameBIManager::EnterLevel(int, bool) {}
