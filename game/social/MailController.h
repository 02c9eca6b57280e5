// A mail of the system: what it says, and what came with it.
#pragma once

#include "game/ui/windows/UIWindow.h"

class MailController : public UIWindow {
public:
    static MailController* Open(const std::string& mailId, UIWindowType type);
};
