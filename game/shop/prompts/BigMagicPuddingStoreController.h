// Offers candy for diamonds in a level.
#pragma once

#include "game/ui/windows/UIWindow.h"

class LevelCollection;

class BigMagicPuddingStoreController : public UIWindow {
public:
    static BigMagicPuddingStoreController* Open(LevelCollection& level);
};
