// An empty window above all others. The game doesn't open it: icons fly in UIRoot::UIEffect().
#pragma once

#include "game/ui/windows/UIWindow.h"

class FlyMainController : public UIWindow {
private:
    void PrivateAwake() override;
};
