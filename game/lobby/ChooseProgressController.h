// Lets the player choose between this device's progress and the server's.
#pragma once

#include "game/ui/windows/UIWindow.h"

struct Profile;

class ChooseProgressController : public UIWindow {
public:
    static ChooseProgressController* Open(const Profile& server);
    static bool IsOpenWindow();
};
