#include "game/activity/discount/BlackFridayActivityModel.h"

#include "game/config/GameConfigManager.h"
#include "game/config/TableChecks.h"
#include "game/core/GameDay.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityModel.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUINewController.h"
#include "game/ui/EventDispatcher.h"

ACTIVITY(BlackFridayActivityModel, EActivityType::OPS_EVENT_TYPE_BLACK_FRIDAY)

COLUMNS(BlackFridayActivityConfig, Id, OpenType, OpenTypeParam, ProductId, Discount, Reward, RewardCount, SpeciallyReward, SpeciallyRewardCount)

void BlackFridayTables::Read(TableReader& file) {
    file.Table("activityconfig", Configs);
    CheckConditions(file, "activityconfig", Configs);
    file.Unique("activityconfig", Configs, &BlackFridayActivityConfig::Id);
    if (Configs.empty()) file.Fail("activityconfig is empty");
    for (const BlackFridayActivityConfig& bag : Configs) {
        if (!GameConfigManager::Instance().GetShopConfig(bag.ProductId)) file.Fail(fmt::format("unknown shop item {}", bag.ProductId));
        bool special = !bag.SpeciallyReward || GameConfigManager::Instance().GetReward(bag.SpeciallyReward);
        if (!special || !CommonUtils::AreRewards(bag.Reward, bag.RewardCount))
            file.Fail(fmt::format("bag {} needs known rewards, each with a count above 0", bag.Id));
    }
}

// The player's own day replaces the times of the season.
static void LimitToOneDay(ActivityRecord& record, int64_t start) {
    record.StartTime = start;
    record.EndTime = record.RewardEndTime = start + GameDay::day;
}

bool BlackFridayActivityModel::InitFromServerData(const ActivityRecord& record) {
    int64_t now = APIManager::Instance().GetServerTime();
    bool over = record.ManualEnd || std::max(record.EndTime, record.RewardEndTime) < now;
    if (over && record.ActivityId != ActivityId()) return true;
    ActivityRecord own = record;
    const auto* known = PlayerSave().ActivityDataNew.ActivityBlackFriday.Find("Activity_" + record.ActivityId);
    if (known && known->ReaStartTime > 0 && known->ReaStartTime <= now)   // later than now: the clock was ahead
        LimitToOneDay(own, known->ReaStartTime);
    return ActivityEntity::InitFromServerData(own);
}

// The day begins when the player may see the sale, not when the game learns of it.
void BlackFridayActivityModel::OnActivityStateUpdate(State) {
    if (state() != State::Running) return;
    int64_t now = APIManager::Instance().GetServerTime();
    auto& start = PlayerSave().ActivityDataNew.ActivityBlackFriday.GetOrAdd(StorageKey()).ReaStartTime;
    if (start <= 0 || start > now) start = now;
    LimitToOneDay(data, start);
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
    Order order = OrderOf(bag);
    order.Extra = StoreUINewController::Extra();
    Orders::Instance().Buy(std::move(order));
}

Order BlackFridayActivityModel::OrderOf(const BlackFridayActivityConfig& bag) const {
    Order order{.ShopItemId = bag.ProductId, .OfferId = fmt::format("{}/{}", ActivityId(), bag.Id)};
    order.Rewards = CommonUtils::SumOfRewards(bag.Reward, bag.RewardCount);
    if (bag.SpeciallyReward && bag.SpeciallyRewardCount > 0) order.Rewards[bag.SpeciallyReward] += bag.SpeciallyRewardCount;
    return order;
}

void BlackFridayActivityModel::BuySuccess(int id) {
    if (!IsBuy(id)) PlayerSave().ActivityDataNew.ActivityBlackFriday.GetOrAdd(StorageKey()).BuyList.Add(id);
    UpdateState();
    EventDispatcher::Raise(ActivityUpdateEvent{});
}

// An order whose details were lost waits until such bags are sold.
SEASON_GOODS(Discount) {
    BlackFridayActivityModel& sale = BlackFridayActivityModel::Instance();
    Order whole = order;
    if (!Orders::Restore(whole, sale.Configs, &BlackFridayActivityConfig::ProductId, [&](auto& bag) { return sale.OrderOf(bag); })) return false;
    Orders::Instance().Give(whole);
    if (whole.OfferId.starts_with(sale.ActivityId() + "/"))
        sale.BuySuccess(CommonUtils::StringToInt(whole.OfferId.substr(sale.ActivityId().size() + 1)));
    return true;
}
