// The piggy bank itself: how much is in it, and the hammer.
#pragma once

#include "game/activity/framework/UIActivityWindow.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "views/PiggyBankMainUIView.h"

class PiggyBankMainUIController : public UIActivityWindow<PiggyBankActivityModel, PiggyBankMainUIView> {
public:
    static PiggyBankMainUIController* Open();
    void Close() override;                           // when his time is over, the player says what becomes of him

private:
    void PrivateAwake() override;
    void Show();
    void ShowAmount(int diamonds);
    void Grow(int from);                             // by the gift of a new one
    void AskForLevels();

    bool asked = false;                              // whether he breaks it open at the last moment
};
