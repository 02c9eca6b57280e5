// Friends: give, ask and invite.
#pragma once

#include "game/ui/windows/UIWindow.h"

enum class InviteTab { Send = 1, Ask, Invite };

class InviteBackgroundController : public UIWindow {
public:
    static InviteBackgroundController* Open(InviteTab tab, const std::string& entrance);
};
