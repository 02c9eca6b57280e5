#include "game/activity/fund/ThanksGivingFundActivityModel.h"

#include "game/activity/fund/ThanksGivingFundUIController.h"
#include "game/config/GameConfigManager.h"
#include "game/config/TableChecks.h"
#include "game/core/GameDay.h"
#include "game/core/TimeUtils.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityModel.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUINewController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"

ACTIVITY(ThanksGivingFundActivityModel, EActivityType::OPS_EVENT_TYPE_THANKS_GIVING_FUND)

COLUMNS(ThanksGivingFundActivityConfig, OpenType, OpenTypeParam, ProductId, totalValue, discount)
COLUMNS(ThanksGivingFundRewardConfig, Day, Reward, RewardCount)

void ThanksGivingFundTables::Read(TableReader& file) {
    file.Table("activityconfig", activities);
    CheckConditions(file, "activityconfig", activities);
    file.Table("rewards", rewards);
    if (activities.empty()) file.Fail("activityconfig is empty");
    for (int day = 1; day <= ThanksGivingFundActivityModel::DayCount; ++day)
        if (rewards.size() != ThanksGivingFundActivityModel::DayCount || rewards[static_cast<size_t>(day - 1)].Day != day)
            return file.Fail("rewards must have one row for each day, in order");
    for (const ThanksGivingFundRewardConfig& day : rewards)
        if (!CommonUtils::AreRewards({day.Reward}, {day.RewardCount})) return file.Fail(fmt::format("day {} has no valid reward", day.Day));
}

// Players who have paid keep their days, even if newer shop tables no longer sell the fund.
bool ThanksGivingFundActivityModel::CheckCondition() const {
    if (activities.empty()) return false;
    const ThanksGivingFundActivityConfig& fund = activities.front();
    const auto* record = PlayerSave().ActivityDataNew.ActivityThanksGivingFund.Find(StorageKey());
    bool open = (record && record->IsBuy) || GameConfigManager::Instance().ShopConfigsDic.Find(fund.ProductId);
    return open && Admits(fund.OpenType, fund.OpenTypeParam);
}

StorageCookThanksGivingFundActivity* ThanksGivingFundActivityModel::GetStorageActivityData() const {
    return ActivityId().empty() ? nullptr : &PlayerSave().ActivityDataNew.ActivityThanksGivingFund.GetOrAdd(StorageKey());
}

// ---- The days

// Days begin at midnight on the player's clock: in New York, midnight UTC is in the evening, and players who come each evening would miss
// some. Until a present is claimed, a fund bought in a day's last hour begins on the next day: the player may still be cooking at midnight.
int ThanksGivingFundActivityModel::GetDayIndex() const {
    const StorageCookThanksGivingFundActivity* data = GetStorageActivityData();
    if (!data) return DayCount;
    int64_t begin = data->BuyTime + (data->ReceiveList.Empty() ? GameDay::hour : 0);
    return std::max(0, GameDay::LocalNumber(GameDay::Now()) - GameDay::LocalNumber(begin));
}

ThanksGivingFundActivityModel::Stage ThanksGivingFundActivityModel::GetStage(int day) const {
    const StorageCookThanksGivingFundActivity* data = GetStorageActivityData();
    if (!data || !data->IsBuy) return Stage::E_NeedBuy;
    if (data->ReceiveList.Contains(day)) return Stage::E_Claimed;
    int today = GetDayIndex();
    if (day < 0 || day >= DayCount || day < today) return Stage::E_Missed;
    return day == today ? Stage::E_CanClaim : Stage::E_Wait;
}

bool ThanksGivingFundActivityModel::IsActivityInReward() const {
    return ActivityEntity::IsActivityInReward() && GetStorageActivityData()->IsBuy && GetDayIndex() < DayCount &&
           GetStage(DayCount - 1) != Stage::E_Claimed;
}

const ThanksGivingFundRewardConfig& ThanksGivingFundActivityModel::GrantDay(int day) {
    const ThanksGivingFundRewardConfig& reward = rewards[static_cast<size_t>(day)];
    GetStorageActivityData()->ReceiveList.Add(day);
    CommonUtils::AddReward(reward.Reward, reward.RewardCount, {ItemChangeReason::ItemChangeFund, std::to_string(reward.Day)}, true);
    return reward;
}

const ThanksGivingFundRewardConfig* ThanksGivingFundActivityModel::SignIn() {
    if (!CanSignIn()) return nullptr;
    const ThanksGivingFundRewardConfig& reward = GrantDay(GetDayIndex());
    EventDispatcher::Raise(ActivityUpdateEvent{});
    return &reward;
}

RewardList ThanksGivingFundActivityModel::ClaimRemainingDays() {
    RewardList rest;
    for (int day = 0; data.ManualEnd && day < DayCount; ++day) {
        Stage stage = GetStage(day);
        if (stage != Stage::E_CanClaim && stage != Stage::E_Wait) continue;
        const ThanksGivingFundRewardConfig& reward = GrantDay(day);
        rest[reward.Reward] += reward.RewardCount;
    }
    return rest;
}

bool ThanksGivingFundActivityModel::AutoOpenUI() const {
    return IsActivityOpened() && GetStorageActivityData()->OpenTime + GameDay::day < GameDay::Now();
}

// ---- Buying. The order holds everything that the days bring.

void ThanksGivingFundActivityModel::Buy() {
    if (!IsActivityOpened() || GetStorageActivityData()->IsBuy) return;
    Order order{.ShopItemId = activities.front().ProductId, .OfferId = ActivityId(), .Extra = StoreUINewController::Extra()};
    for (const ThanksGivingFundRewardConfig& each : rewards) order.Rewards[each.Reward] += each.RewardCount;
    Orders::Instance().Buy(std::move(order));
}

bool ThanksGivingFundActivityModel::BuySuccess(const std::string& activity) {
    int64_t lastDayEnd = CommonUtils::GetLocalMidnight(GameDay::Now() + GameDay::hour, DayCount);   // see GetDayIndex
    bool enough = !data.ManualEnd && lastDayEnd <= RewardEndTime();
    if (activity != ActivityId() || !enough || GetStorageActivityData()->IsBuy) return false;
    GetStorageActivityData()->BuyTime = GameDay::Now();
    GetStorageActivityData()->IsBuy = true;
    EventDispatcher::Raise(ActivityUpdateEvent{});
    return true;
}

// If the payment comes too late for the days, or twice, the player gets everything at once. An order whose details were lost doesn't
// know what that is: it waits for a fund that can take it.
SEASON_GOODS(Fund) {
    auto& fund = ThanksGivingFundActivityModel::Instance();
    bool lost = order.OfferId.empty();
    if (lost && !fund.IsActivityOpened()) return false;
    if (fund.BuySuccess(lost ? fund.ActivityId() : order.OfferId)) {
        if (!UIManager::Instance().GetUIWindow(ThanksGivingFundUIController::Path)) Orders::Instance().Notify("UI_fund_came");
        return true;
    }
    if (!lost) Orders::Instance().Give(order);
    return !lost;
}
