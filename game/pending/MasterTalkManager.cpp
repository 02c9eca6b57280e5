/*
 * Starts and stops no talk; the two calls need no pairing.
 */
#include "game/level/roles/MasterTalkManager.h"

void MasterTalkManager::StartTalk() {}

void MasterTalkManager::StopTalk() {}
