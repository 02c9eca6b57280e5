// More energy, for gems, for a video or from friends. Who leaves with none is offered a day of endless energy.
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
    void OnReloadWindow() override { RefreshButton(); }
    void RefreshButton();                            // what can be had now
    void ShowTime();
    void OnBuyClick();
    void OnVideoClick();
};
