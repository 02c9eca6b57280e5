#include "game/shop/prompts/PropPurchaseUIModel.h"

#include "game/config/GameConfigManager.h"
#include "game/economy/RewardUtils.h"
#include "game/services/ItemChange.h"
#include "game/shop/prompts/PropPurchaseUIController.h"
#include "game/shop/prompts/ResourceAbsentUIModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/UIManager.h"

void PropPurchaseUIModel::OpenPropPurchase(int utilityId, const BIIAPExtra& extra) {
    if (const UtilityItemStore* item = GameConfigManager::Instance().GetUtilityItem(utilityId))
        PropPurchaseUIController::Open(*item, extra);
    else
        CommonUtils::ShowCommonWarning("UI_store_none_left");
}

static void Grant(const UtilityItemStore& item, ItemChangeReason why) { CommonUtils::AddReward(item.purchaseID, item.purchaseNum, {why}); }

void PropPurchaseUIModel::Buy(const UtilityItemStore& item, std::function<void(bool)> done) {
    RewardList price = CommonUtils::RewardsOf({{item.price1ID, item.price1Num}, {item.price2ID, item.price2Num}});
    RewardList missing = ResourceAbsentUIModel::BillFor(price).missing;
    if (missing.Empty()) {
        for (auto& [id, count] : price) CommonUtils::CostItem(id, count, {ItemChangeReason::BuyInLevelBoost});
        Grant(item, ItemChangeReason::BuyInLevelBoost);
        return done(true);
    }
    if (missing.Get(DiamondReward) > 0) {                    // no other currency can replace gems
        StoreUIModel::Instance().OpenStore(UIWindowType::PopupTip, StoreType::Purchase, PropPurchaseUIController::Extra());
        return done(false);
    }
    std::vector<int> asked;
    for (auto& [id, count] : price) asked.push_back(id);
    if (!ResourceAbsentUIModel::Instance().CanTransition(asked)) {
        CommonUtils::ShowCommonTip("UI_UtilityUI_NotEnoughResource");
        return done(true);
    }
    ResourceAbsentUIModel::Instance().OpenResourceAbsent(item.id, [bought = &item, done = std::move(done)](bool paid) {   // rows stay valid
        if (paid) Grant(*bought, ItemChangeReason::ItemChangeDiamondTransfer);
        done(paid);
    });
}
