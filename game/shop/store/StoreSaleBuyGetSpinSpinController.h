// The wheel of a gem sale: a light runs over its prizes and stops at what the player has won.
#pragma once

#include "game/shop/store/StoreSaleModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/StoreSaleBuyGetSpinSpinView.h"

class StoreSaleBuyGetSpinSpinController : public WindowOf<StoreSaleBuyGetSpinSpinView> {
public:
    static StoreSaleBuyGetSpinSpinController* Open(StoreSaleModel::Sale sale);

private:
    void SetData(StoreSaleModel::Sale sale);
    void OnClickSpinButton();
    Routine Turn(size_t won);

    StoreSaleModel::Sale sale;
};
