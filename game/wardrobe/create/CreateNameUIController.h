// Asks the player to name their character. They may leave without naming it.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/CreateNameUIView.h"

class CreateNameUIController : public WindowOf<CreateNameUIView> {
public:
    static CreateNameUIController* Open();

private:
    void PrivateAwake() override;
};
