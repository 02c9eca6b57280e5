// Links the player's progress with an account.
#pragma once

#include "game/ui/windows/UIWindow.h"

class ConnectUIController : public UIWindow {
public:
    static ConnectUIController* Open(bool fromLogin);       // from the title: logs in with it
};
