// The title, where the game begins.
#pragma once

#include "game/ui/windows/UIWindow.h"

class LoginController : public UIWindow {
public:
    static LoginController* Open();
};

// The player has logged in with an account, or linked one.
struct LoginStateChangedEvent {};
