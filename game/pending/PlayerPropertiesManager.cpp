/*
 * Init sets no player properties and can be called repeatedly without effect.
 */
#include "game/services/PlayerPropertiesManager.h"

void PlayerPropertiesManager::Init() {}
