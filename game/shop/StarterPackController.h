// Shows the present for the first payment, and hands it over or leads to the shop, where the player can earn it.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/StarterPackView.h"

class StarterPackController : public WindowOf<StarterPackView> {
public:
    static constexpr const char* Path = "Common/StarterPack";
    static StarterPackController* Open();

private:
    void PrivateAwake() override;
    void OnClickGo();
};
