#include "game/meta/bonus/HourlyBonusModel.h"

#include "game/config/GameConfigManager.h"
#include "game/core/DebugFlags.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/core/ServerClock.h"
#include "game/economy/DiamondModel.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/world/CareerUtils.h"

static constexpr auto treat = BoostTypeEnum::E_SmallFood;

static const HourlyBonusConfig* Row(int level) {
    return FindRow(GameConfigManager::Instance().HourlyBonusConfigs, level, &HourlyBonusConfig::Id);
}

static int64_t Interval(const HourlyBonusConfig* row) { return row ? row->RefreshInterval * int64_t{3'600'000} : 0; }

bool HourlyBonusModel::ShouldShowHourlyBonusIcon() const {
    const BoostConfig* boost = StoreUIModel::Instance().GetBoostConfigByBoostId(treat);
    return boost && (DebugFlags::Current().AllFeatures || CommonUtils::IsOpenFrom(boost->UnlockLevel));
}

// ---- Its level

int HourlyBonusModel::GetHourlyBonusLevel() const {
    int last = static_cast<int>(GameConfigManager::Instance().HourlyBonusConfigs.size());
    return std::clamp(PlayerSave().HourlyBonusLevel.Get(), 0, std::max(0, last - 1)) + 1;
}

int HourlyBonusModel::GetRewardNum() const {
    const HourlyBonusConfig* row = Row(GetHourlyBonusLevel());
    return row ? row->ProduceCount : 0;
}

const HourlyBonusConfig* HourlyBonusModel::GetNextLevelConfig() const { return Row(GetHourlyBonusLevel() + 1); }

bool HourlyBonusModel::UpLevel() {
    const HourlyBonusConfig* next = GetNextLevelConfig();
    if (!next || !DiamondModel::Instance().CostDiamond(next->CostDiamond, {ItemChangeReason::UpgradeCandy})) return false;
    PlayerSave().HourlyBonusLevel = GetHourlyBonusLevel();
    StorageManager::Instance().SaveToLocal();
    return true;
}

// ---- What it bakes

int HourlyBonusModel::TreatCount() const { return StoreUIModel::Instance().BoostCount(treat); }
int HourlyBonusModel::MaxTreats() { return GameConfigManager::Instance().GlobalConfig.SmallMagicFoodMaxCount; }

// Never longer than one interval. If the stored time is further ahead, it comes from a clock that was ahead: then the interval starts now,
// or the player would have to wait until that time.
int64_t HourlyBonusModel::GetRefreshTime() const {
    int64_t now = GameDay::Guess(), latest = now + Interval(Row(GetHourlyBonusLevel()));
    if (!ServerClock::Instance().IsAwaitingAnswer() && PlayerSave().HourlyBonusTime > latest) PlayerSave().HourlyBonusTime = latest;
    return std::clamp(PlayerSave().HourlyBonusTime - now, int64_t{0}, latest - now);
}

int HourlyBonusModel::GetReward() {
    if (!CanCollect()) return 0;
    int count = GetRewardNum();
    PlayerSave().HourlyBonusTime = GameDay::Guess() + Interval(Row(GetHourlyBonusLevel()));
    StoreUIModel::Instance().AddBoost(treat, count, {ItemChangeReason::HourlyBonus});
    StorageManager::Instance().SaveToLocal();
    return count;
}
