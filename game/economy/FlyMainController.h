// A window for flying icons, above all others.
#pragma once

#include "game/ui/windows/UIWindow.h"

class FlyMainController : public UIWindow {
private:
    void PrivateAwake() override;
};
