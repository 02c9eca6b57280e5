// The wheel of a gem sale. The prize is drawn before the wheel turns, and booked when the player claims it. If they leave the game before
// that, the next turn brings the same one.
#pragma once

#include "game/shop/store/StoreSaleModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/StoreSaleBuyGetSpinSpinView.h"

class StoreSaleBuyGetSpinSpinController : public WindowOf<StoreSaleBuyGetSpinSpinView> {
public:
    static constexpr const char* Path = "Common/StoreSaleBuyGetSpinSpin";
    static StoreSaleBuyGetSpinSpinController* Open(StoreSaleModel::Sale sale);

private:
    void SetData(StoreSaleModel::Sale sale);
    void ShowPrize(size_t slice, size_t prize);
    void OnClickSpinButton();
    Routine Turn(size_t won);

    StoreSaleModel::Sale sale;
    size_t first = 0;                                // the prize on the first slice, another one each time
};
