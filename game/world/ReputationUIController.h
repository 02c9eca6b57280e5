// Tells of a restaurant's reputation, and what it brings.
#pragma once

#include "game/ui/windows/UIWindow.h"

class ReputationUIController : public UIWindow {
public:
    static ReputationUIController* Open(int mapId, std::function<void()> done = {});
};
