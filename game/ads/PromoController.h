// A picture of another game of ours, and the way to its page.
#pragma once

#include "game/ads/PromotionManager.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PromoView.h"

class PromoController : public WindowOf<PromoView> {
public:
    static constexpr const char* Path = "Common/Promo";
    static PromoController* Open(const PromotionApp& app);

private:
    void PrivateAwake() override;
    void Show(const PromotionApp& shown);

    PromotionApp app;
};
