// Offers energy for gems, for a video or from friends. A player who leaves with none is offered endless energy for money.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/BuyEnergyView.h"

class BuyEnergyController : public WindowOf<BuyEnergyView> {
public:
    static constexpr const char* Path = "Common/BuyEnergy";
    static BuyEnergyController* Open();
    void Close() override;

private:
    void PrivateAwake() override;
    void LateStep() override;
    void OnReloadWindow() override { RefreshButton(); }
    void RefreshButton();                            // shows the offers that are available now
    void ShowTime();
    void OnBuyClick();
    void OnVideoClick();
};
