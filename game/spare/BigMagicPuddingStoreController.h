// Sells one large treat during a level, which is paused while the window is open.
#pragma once

#include "game/services/MonetizationEvents.h"
#include "game/ui/windows/UIWindow.h"
#include "views/BigMagicPuddingStoreView.h"

class LevelCollection;

class BigMagicPuddingStoreController : public WindowOf<BigMagicPuddingStoreView> {
public:
    static BigMagicPuddingStoreController* Open(const LevelCollection& level);

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void Init(const LevelCollection& level);
    void OnClickBuy();

    int price = 0;                                   // diamonds
    BIIAPExtra from;                                 // the level, for analytics
};
