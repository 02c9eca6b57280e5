// Settings: sounds, language and accounts.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/SetView.h"

class SetController : public WindowOf<SetView> {
private:
    void PrivateAwake() override;
    void ShowAccount();
};
