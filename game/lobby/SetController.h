// Settings: sounds, notifications, language and account; also the way to support.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/SetView.h"

class SetController : public WindowOf<SetView> {
private:
    void PrivateAwake() override;
    void ShowAccount();
};
