#include "game/net/AppleLoginManager.h"

bool AppleLoginManager::CanShowAppleLogin() const { return false; }
