#include "game/activity/discount/BlackFridayActivityModel.h"

#include "game/activity/framework/ActivityModel.h"
#include "game/config/GameConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "game/shop/store/Orders.h"
#include "game/ui/EventDispatcher.h"

ACTIVITY(BlackFridayActivityModel, EActivityType::OPS_EVENT_TYPE_BLACK_FRIDAY)

COLUMNS(BlackFridayActivityConfig, Id, OpenType, OpenTypeParam, ProductId, Discount, Reward, RewardCount, SpeciallyReward, SpeciallyRewardCount)

void BlackFridayTables::Read(TableReader& file) {
    file.Table("activityconfig", Configs);
    file.Unique("activityconfig", Configs, &BlackFridayActivityConfig::Id);
    if (Configs.empty()) file.Fail("has no bag");
    for (const BlackFridayActivityConfig& bag : Configs) {
        if (!GameConfigManager::Instance().GetShopConfig(bag.ProductId)) file.Fail(fmt::format("{} is no item of the shop", bag.ProductId));
        if (bag.Reward.empty() || bag.Reward.size() != bag.RewardCount.size()) file.Fail(fmt::format("bag {} has not one amount for each reward", bag.Id));
    }
}

// His day begins when he first hears of it, and the server's times say no more.
bool BlackFridayActivityModel::InitFromServerData(const ActivityRecord& record) {
    int64_t now = APIManager::Instance().GetServerTime();
    bool over = record.ManualEnd || std::max(record.EndTime, record.RewardEndTime) < now;
    if (over && record.ActivityId != ActivityId()) return true;
    ActivityRecord own = record;
    auto& start = PlayerSave().ActivityDataNew.ActivityBlackFriday.GetOrAdd("Activity_" + record.ActivityId).ReaStartTime;
    if (start <= 0 || start > now) start = now;   // a clock that was ahead would keep him waiting
    own.StartTime = start;
    own.EndTime = own.RewardEndTime = start + 24LL * 60 * 60 * 1000;
    return ActivityEntity::InitFromServerData(own);
}

bool BlackFridayActivityModel::IsBuy(int id) const {
    const auto* record = PlayerSave().ActivityDataNew.ActivityBlackFriday.Find(StorageKey());
    return record && record->BuyList.Contains(id);
}

bool BlackFridayActivityModel::CheckCondition() const {
    return std::ranges::any_of(Configs, [this](const BlackFridayActivityConfig& bag) { return !IsBuy(bag.Id); }) &&
           Admits(Configs.front().OpenType, Configs.front().OpenTypeParam);
}

void BlackFridayActivityModel::Buy(const BlackFridayActivityConfig& bag) {
    if (!IsActivityOpened() || IsBuy(bag.Id)) return;
    Order order{.ShopItemId = bag.ProductId, .OfferId = fmt::format("{}/{}", ActivityId(), bag.Id)};
    order.Rewards = CommonUtils::RewardDoubleListToDictionary(bag.Reward, bag.RewardCount);
    if (bag.SpeciallyReward && bag.SpeciallyRewardCount > 0) order.Rewards[bag.SpeciallyReward] += bag.SpeciallyRewardCount;
    Orders::Instance().Buy(std::move(order));
}

void BlackFridayActivityModel::BuySuccess(int id) {
    if (!IsBuy(id)) PlayerSave().ActivityDataNew.ActivityBlackFriday.GetOrAdd(StorageKey()).BuyList.Add(id);
    UpdateState();
    EventDispatcher::Raise(ActivityUpdateEvent{});
}

GOODS(Discount) {
    Orders::Instance().Give(order);
    BlackFridayActivityModel& sale = BlackFridayActivityModel::Instance();
    if (order.OfferId.starts_with(sale.ActivityId() + "/")) sale.BuySuccess(CommonUtils::StringToInt(order.OfferId.substr(sale.ActivityId().size() + 1)));
    return true;
}
