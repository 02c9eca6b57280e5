// The piggy bank itself: how much is in it, and the hammer.
#pragma once

#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "game/schedule/UIActivityWindow.h"
#include "views/PiggyBankMainUIView.h"

class PiggyBankMainUIController : public UIActivityWindow<PiggyBankActivityModel, PiggyBankMainUIView> {
public:
    static PiggyBankMainUIController* Open();
    void Close() override;                           // if the bank's time is over and it can be opened, asks first whether to

private:
    void PrivateAwake() override;
    void Show();
    void ShowAmount(int diamonds);
    void ShowFill(int diamonds);                     // only the number and the bar
    void Grow(int from);                             // counts up the first diamonds of a new bank; then buttons and marks follow
    void ShowMissingDiamonds();

    bool asked = false;                              // the player was asked whether to open a bank whose time is over
};
