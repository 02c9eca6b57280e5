// Offers endless energy for money to a player who has none left.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/PassLevelGiftBagUIView.h"

class PassLevelGiftBagUIController : public WindowOf<PassLevelGiftBagUIView> {
public:
    static constexpr const char* Path = "Common/PassLevelGiftBagUI";
    static PassLevelGiftBagUIController* Open();     // null when it is not sold

private:
    void PrivateAwake() override;
};
