// Players who have bought the game without adverts, or have spent 1.99 dollars on anything, see none between two screens.
#pragma once

#include "engine/core/Manager.h"

class RemoveAdsModel : public Manager<RemoveAdsModel> {
public:
    static constexpr int ShopItem = 99;
    static constexpr uint64_t NoADSMoney = 199;              // cents

    bool GetNoADSState() const;
    std::string GetPrice() const;                            // as the offer shows it
    void AddPopUpShowAdCount();                              // called when an advert was shown
    bool TryPopBuyRemoveAdsUi() const { return false; }      // the offer does not come by itself
    int GetTodayOpenWindowCount();
};
