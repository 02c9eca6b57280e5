// Offers the player VIP status.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/VIPPurchaseUIView.h"

class VIPPurchaseUIController : public WindowOf<VIPPurchaseUIView> {
public:
    static constexpr const char* Path = "Common/VIPPurchaseUI";
    static VIPPurchaseUIController* Open(std::function<void()> bought);   // `bought` is called even if the window is gone by then
    static void CloseIfOpen();                               // the one that is open, if any

private:
    void Init(std::function<void()> bought);
};
