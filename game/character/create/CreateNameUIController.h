// Asks for the name of the player's character while he has none. He may leave without.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/CreateNameUIView.h"

class CreateNameUIController : public WindowOf<CreateNameUIView> {
public:
    static CreateNameUIController* Open();

private:
    void PrivateAwake() override;
};
