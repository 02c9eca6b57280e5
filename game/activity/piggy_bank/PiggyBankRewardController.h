// The hammer breaks the bank. The player has got the diamonds already.
#pragma once

#include "game/economy/Arriving.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PiggyBankRewardView.h"

class PiggyBankRewardController : public WindowOf<PiggyBankRewardView> {
public:
    static PiggyBankRewardController* Open(int diamonds);

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    int diamonds = 0;
    Arriving kept;                                   // until they fly
};
