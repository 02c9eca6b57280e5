// Goods of the shop that do more than bring rewards.
#include "game/level/session/GameBIManager.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"

GOODS(UnlimitedEnergy) {
    Orders::Instance().Give(order);
    GameEventDispatcher::Dispatch(BuyInfinityEnergyEvent{});
    return true;
}

// Another chance in a lost level. If the player has given up that level since, the chance is kept for the next time.
static bool Revive(const Order& order, BoostTypeEnum boost) {
    LevelInfo& counts = GameBIManager::Instance().LevelInfo;
    bool chance = boost == BoostTypeEnum::E_GetMoreChance;
    ++(chance ? counts.boostRespawnDollar : counts.boostMoreTimeDollar);
    const UIWindow* offer = UIManager::Instance().GetUIWindow("Common/ReviveUI");
    if (!offer || offer->IsClosing())
        StoreUIModel::Instance().AddBoost(boost, 1, {ItemChangeReason::Iap, order.Extra.productId, order.Extra.transactionId});
    else if (chance)
        GameEventDispatcher::Dispatch(GameBuyChanceReviveEvent{});
    else
        GameEventDispatcher::Dispatch(GameBuyTimeCustomerReviveEvent{});
    return true;
}
GOODS(Revive) { return Revive(order, BoostTypeEnum::E_GetMoreChance); }
GOODS(LevelTime) { return Revive(order, BoostTypeEnum::E_GetMoreCustomerAndTime); }
GOODS(LevelTimeAndMore) {
    CommonUtils::AddReward(13, 1, {ItemChangeReason::Iap, "", order.Extra.transactionId}, true);
    return Revive(order, BoostTypeEnum::E_GetMoreCustomerAndTime);
}
