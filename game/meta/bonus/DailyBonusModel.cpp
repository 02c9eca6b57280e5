#include "game/meta/bonus/DailyBonusModel.h"

#include "game/ads/AdLogicManager.h"
#include "game/config/GameConfigManager.h"
#include "game/core/Balance.h"
#include "game/core/DebugFlags.h"
#include "game/core/GameDay.h"
#include "game/core/ServerClock.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"

static int Today() { return GameDay::Number(GameDay::Guess(PlayerSave().LastLoginDay * GameDay::day)); }

CHECK_STEP(CheckDailyBonus) { return DailyBonusModel::Instance().CheckDailyBonus(); }

bool DailyBonusModel::ShouldShowDailyBonusIcon() const {
    return DebugFlags::Current().AllFeatures || CommonUtils::IsOpenFrom(GameConfigManager::Instance().GlobalConfig.DailyBonusUnlockLevel);
}

int DailyBonusModel::CheckConsecutiveLoginDays() {
    StorageCook& save = PlayerSave();
    int today = Today();
    if (!ServerClock::Instance().IsAwaitingAnswer())   // what was claimed while the device's clock was ahead counts as today's
        save.LastClaimDailyBonusDay = std::min(save.LastClaimDailyBonusDay.Get(), today);
    int64_t passed = int64_t{today} - save.LastLoginDay;
    save.LastLoginDay = today;
    if (passed >= 1) {
        save.ConsecutiveLoginDays = passed == 1 ? AddClamped(save.ConsecutiveLoginDays, 1) : 1;
        AchievementModel::Instance().CountLoginDay();
    }
    return std::max(1, save.ConsecutiveLoginDays.Get());
}

bool DailyBonusModel::IsBackAtFirstDay() { return CheckConsecutiveLoginDays() == 1 && PlayerSave().LastClaimDailyBonusDay > 0; }

static bool IsClaimed() { return PlayerSave().LastClaimDailyBonusDay >= Today(); }

int DailyBonusModel::ShowDay() {
    int days = CheckConsecutiveLoginDays();
    return (IsClaimed() ? days : days - 1) % DailyDays + 1;
}

DailyBonusModel::BonusState DailyBonusModel::GetDailyBonusState(int day) {
    return day != ShowDay() ? BonusState::NotCanClaim : IsClaimed() ? BonusState::NextDayCanClaim : BonusState::CanClaim;
}

// Also counts the day as a login, even if the player is not far enough for presents.
bool DailyBonusModel::CheckIsHaveCanClaim() {
    bool waits = GetDailyBonusState(ShowDay()) == BonusState::CanClaim && Row(ShowDay()) && ShouldShowDailyBonusIcon();
    RedPointCenter::Instance().Set("dailybonus", waits);
    return waits;
}

bool DailyBonusModel::CheckDailyBonus() {
    return CheckIsHaveCanClaim() && !ClientMgr::Instance().IsInTheWorld() &&
           UIManager::Instance().OpenWindow("Common/DailyBonusUI", UIWindowType::PopupTip);
}

const DailyBonusConfig* DailyBonusModel::Row(int day) {
    const std::vector<DailyBonusConfig>& rows = GameConfigManager::Instance().DailyBonusConfigs;
    return day >= 1 && static_cast<size_t>(day) <= rows.size() ? &rows[static_cast<size_t>(day - 1)] : nullptr;
}

int DailyBonusModel::RewardId(const DailyBonusConfig& row) {
    switch (row.Type) {
        case BonusType::Diamond: return DiamondReward;
        case BonusType::Boost: return static_cast<int>(row.Arg1);
        case BonusType::InfinityEnergy: return EndlessEnergyReward;
        default: return 0;
    }
}

int DailyBonusModel::ClaimBonus(int ratio) {
    int day = ShowDay();
    const DailyBonusConfig* row = Row(day);
    if (!row || GetDailyBonusState(day) != BonusState::CanClaim) return 0;
    PlayerSave().LastClaimDailyBonusDay = Today();
    int reward = RewardId(*row), count = ratio * row->Reward;
    CommonUtils::AddReward(reward, count, {ratio < 2 ? ItemChangeReason::DailyBonus : ItemChangeReason::AdsDoubleDailyBonus});
    StorageManager::Instance().SaveToLocal();
    CheckIsHaveCanClaim();
    if (ratio < 2) return day;
    AdLogicManager::ReportReward(RewardedVideoPositionEnum::E_DailyBonus,
                                 {.rewardAmount = count, .data1 = std::to_string(day), .data2 = std::to_string(reward)});
    return day;
}
