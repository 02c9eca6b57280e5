// The older shop: gems, boosts and gift bags behind a tab each. Nothing opens it now: all players see StoreUINewController.
#pragma once

#include "game/services/MonetizationEvents.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/StoreUIView.h"

class StoreUIController : public WindowOf<StoreUIView> {
public:
    static constexpr const char* Path = "Common/StoreUI";
    static StoreUIController* Open(const BIIAPExtra& extra, UIWindowType type, StoreType tab);
    void Close() override;

private:
    void PrivateAwake() override;
    void Show(StoreType tab);
    void LoadItems();
    Routine CreateGiftbagItems();                    // the first ones at once, the others one after the other
    Routine CheckItemStorGuider();                   // points to free boosts
    void ShowSale();

    StoreType tableType = StoreType::None;
};
