#include "game/activity/challenge/win_streak/WinStreakActivityModel.h"

#include "game/activity/challenge/win_streak/WinStreakGameUIController.h"
#include "game/activity/challenge/win_streak/WinStreakStartUiScheduleController.h"
#include "game/activity/challenge/win_streak/WinStreakWarningController.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/Ratio.h"
#include "game/save/StorageActivity.h"
#include "game/save/StorageChallenges.h"
#include "game/save/StorageCook.h"
#include "game/services/OpsEvent.h"
#include "game/services/ZIRA.h"

ACTIVITY(WinStreakActivityModel, EActivityType::OPS_EVENT_TYPE_WIN_STREAK)
LEVEL_PART(WinStreakActivityModel, 20)

bool WinStreakActivityModel::CheckCondition() const {
    const WinStreakConfig* rules = WinStreakConfigManager::Instance().GetWinStreakConfig();
    return rules && Admits(rules->OpenType, rules->OpenTypeParam);
}

const WinStreakConfig* WinStreakActivityModel::Rules() const {
    return IsActivityOpened() ? WinStreakConfigManager::Instance().GetWinStreakConfig() : nullptr;
}

// ---- How long the streak is

int WinStreakActivityModel::GetWinLevelContinuousAmount() const {
    if (parked) return *parked;
    const auto* data = PlayerSave().ActivityDataNew.ActivityWinStreak.Find(StorageKey());
    return data ? static_cast<int>(std::min<uint32_t>(data->WinLevelContinuousAmount, INT_MAX)) : 0;
}

void WinStreakActivityModel::SetAmount(int count) {
    parked.reset();
    if (count != GetWinLevelContinuousAmount())
        PlayerSave().ActivityDataNew.ActivityWinStreak.GetOrAdd(StorageKey()).WinLevelContinuousAmount = static_cast<uint32_t>(count);
}

void WinStreakActivityModel::OnLevelBegin(LevelCollection&) {
    int row = GetWinLevelContinuousAmount();
    SetAmount(0);
    parked = row;
}

void WinStreakActivityModel::SaveResult(LevelCollection&) {
    SetAmount(std::min(GetWinLevelContinuousAmount(), INT_MAX - 1) + 1);
}

void WinStreakActivityModel::OnLevelLost(LevelCollection&, bool left) {
    SetAmount(left ? GetWinLevelContinuousAmount() : 0);
}

// ---- What it brings

int WinStreakActivityModel::GetLevelCountLimitWithReward() const { return Rules() ? std::max(Rules()->MinWinLevelAmount, 0) : 0; }

const std::vector<int>& WinStreakActivityModel::Rewards() const {
    static const std::vector<int> none;
    return Rules() ? Rules()->BuffReward : none;
}

float WinStreakActivityModel::GetActivatedPercent() const {
    if (!Rules()) return 0;
    int needed = GetLevelCountLimitWithReward(), won = GetWinLevelContinuousAmount();
    return won >= needed ? 1 : Ratio(won, needed);
}

std::string WinStreakActivityModel::Progress() const {
    int needed = GetLevelCountLimitWithReward();
    return fmt::format("{}/{}", std::min(GetWinLevelContinuousAmount(), needed), needed);
}

std::vector<BoostTypeEnum> WinStreakActivityModel::GetActiveBuffs() const {
    std::vector<BoostTypeEnum> boosts;
    if (GetActivatedPercent() >= 1)
        for (int boost : Rewards()) boosts.push_back(static_cast<BoostTypeEnum>(boost));
    return boosts;
}

bool WinStreakActivityModel::IsHaveBuff(BoostTypeEnum boost) const {
    return GetActivatedPercent() >= 1 && std::ranges::count(Rewards(), static_cast<int>(boost)) > 0;
}

// ---- What it shows

bool WinStreakActivityModel::MakeSign(const CopyConfig& level, Node& place) {
    if (!WinStreakStartUiScheduleController::Create(place, level.LevelId)) return false;
    int won = GetActivatedPercent() >= 1 ? GetLevelCountLimitWithReward() : GetWinLevelContinuousAmount();
    ZIRA::Instance().SendEvent(OpsEvent{.eventId = ActivityId(),
                                        .eventType = OpsEventType::WinStreak,
                                        .data1 = std::to_string(level.LevelId),
                                        .data2 = std::to_string(won)});
    return true;
}

// Players who only leave a level lose nothing: the window says how far the boosts are, or that they are active.
bool WinStreakActivityModel::WarnBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack,
                                               const std::function<void()>& leave, bool failed) {
    return WinStreakWarningController::Open(level, goBack, leave, failed);
}

std::string WinStreakActivityModel::AtStake(const LevelCollection&, bool failed) const {
    return failed && GetWinLevelContinuousAmount() > 0 ? Text("UI_winstreak_stake") : "";
}

ActivityGameUIInterface* WinStreakActivityModel::MakeCounter(LevelCollection&, Node& parent) {
    WinStreakGameUIController::Create(parent);
    return nullptr;
}

Node* WinStreakActivityModel::MakeBadge(LevelCollection&, Node& parent) {
    auto* badge = WinStreakStartUiScheduleController::Create(parent);
    if (!badge) return nullptr;
    badge->Run(badge->CountWin());
    return &badge->Owner();
}

void WinStreakActivityModel::Report(OpsEventAction action, const std::string& data1, const std::string& data2) const {
    ZIRA::Instance().SendEvent(OpsEvent{
        .eventId = ActivityId(), .eventType = OpsEventType::WinStreak, .eventAction = action, .data1 = data1, .data2 = data2});
}
