#include "game/activity/daily_pack/ThanksGivingPackActivityModel.h"

#include "game/config/GameConfigManager.h"
#include "game/config/TableChecks.h"
#include "game/core/GameDay.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityModel.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUINewController.h"
#include "game/ui/EventDispatcher.h"

ACTIVITY(ThanksGivingPackActivityModel, EActivityType::OPS_EVENT_TYPE_THANKS_GIVING_PACK)

COLUMNS(ThanksGivingPackActivityConfig, OpenType, OpenTypeParam, PurchaseLimit, ProductId, PackName, Icon, Discount, Reward, RewardCount)

void ThanksGivingPackTables::Read(TableReader& file) {
    file.Table("activityconfig", Configs);
    CheckConditions(file, "activityconfig", Configs);
    if (Configs.empty()) file.Fail("activityconfig is empty");
    for (const ThanksGivingPackActivityConfig& pack : Configs) {
        if (!GameConfigManager::Instance().GetShopConfig(pack.ProductId)) file.Fail(fmt::format("unknown shop item {}", pack.ProductId));
        if (!CommonUtils::AreRewards(pack.Reward, pack.RewardCount))
            file.Fail(fmt::format("pack {} needs known rewards, each with a count above 0", pack.ProductId));
    }
}

bool ThanksGivingPackActivityModel::CheckCondition() const {
    return !Configs.empty() && Admits(Configs.front().OpenType, Configs.front().OpenTypeParam);
}

int ThanksGivingPackActivityModel::GetDayIndex() const { return GameDay::LocalNumber(GameDay::Now()) - GameDay::LocalNumber(StartTime()); }

int ThanksGivingPackActivityModel::GetLeft() const {
    if (Configs.empty() || ActivityId().empty()) return 0;
    int bought = 0;
    const auto* record = PlayerSave().ActivityDataNew.ActivityThanksGivingPack.Find(StorageKey());
    if (const auto* today = record ? record->BuyInfos.Find(GetDayIndex()) : nullptr)
        for (auto& [id, count] : today->BuyCounts) bought = CappedSum(bought, std::max(count, 0));
    return std::max(Configs.front().PurchaseLimit - bought, 0);
}

void ThanksGivingPackActivityModel::AddCurDayCount(int shopItemId) {
    PlayerSave().ActivityDataNew.ActivityThanksGivingPack.GetOrAdd(StorageKey()).BuyInfos.GetOrAdd(GetDayIndex()).BuyCounts.Add(shopItemId, 1);
    EventDispatcher::Raise(ActivityUpdateEvent{});
}

void ThanksGivingPackActivityModel::Buy(const ThanksGivingPackActivityConfig& pack) {
    if (!IsActivityOpened() || GetLeft() == 0) return;
    Order order = OrderOf(pack);
    order.Extra = StoreUINewController::Extra();
    Orders::Instance().Buy(std::move(order));
}

Order ThanksGivingPackActivityModel::OrderOf(const ThanksGivingPackActivityConfig& pack) const {
    return {.ShopItemId = pack.ProductId, .OfferId = ActivityId(), .Rewards = CommonUtils::SumOfRewards(pack.Reward, pack.RewardCount)};
}

// A pack of the current season counts towards the limit of the day on which it is delivered, even if that is used up. An order whose
// contents were lost waits until such packs are sold again.
SEASON_GOODS(DailyPack) {
    ThanksGivingPackActivityModel& packs = ThanksGivingPackActivityModel::Instance();
    Order whole = order;
    if (!Orders::Restore(whole, packs.Configs, &ThanksGivingPackActivityConfig::ProductId,
                         [&](auto& pack) { return packs.OrderOf(pack); }))
        return false;
    Orders::Instance().Give(whole);
    if (whole.OfferId == packs.ActivityId()) packs.AddCurDayCount(order.ShopItemId);
    return true;
}
