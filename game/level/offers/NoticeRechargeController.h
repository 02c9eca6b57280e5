// Offers two packs of diamonds to a player who can't pay for a boost in a level.
#pragma once

#include "game/shop/store/Orders.h"
#include "game/ui/windows/UIWindow.h"
#include "views/NoticeRechargeView.h"

class LevelCollection;
struct BoostConfig;

class NoticeRechargeController : public WindowOf<NoticeRechargeView> {
public:
    static constexpr const char* Path = "Common/NoticeRecharge";
    static NoticeRechargeController* Open(const BoostConfig& boost, LevelCollection& level);

private:
    struct Pack {
        OfferCellView& cell;
        const ShopConfig& row;
        Order order;                                 // made when shown, so that the player gets what they saw
    };
    void SetData(const BoostConfig& boost, LevelCollection& level);
    void ShowPacks();
    void Buy(const Pack& pack);

    std::vector<Pack> packs;
    BIIAPExtra extra;
};
