#include "game/activity/challenge/no_die/NoDieChallengeActivityModel.h"

#include "engine/draw/Sprite.h"
#include "game/activity/challenge/no_die/NoDieChallengeEnergyModel.h"
#include "game/activity/challenge/no_die/NoDieChallengeWindows.h"
#include "game/config/ItemTables.h"
#include "game/core/GameDay.h"
#include "game/core/OwnedBy.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/events/BorrowedLevels.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"
#include "game/save/StorageActivity.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"
#include "game/services/ZIRA.h"
#include "game/world/CareerUtils.h"

ACTIVITY(NoDieChallengeActivityModel, EActivityType::OPS_EVENT_TYPE_NO_DIE_CHALLENGE)
LEVEL_ACTIVITY(NoDieChallengeActivityModel)

static NoDieChallengeConfigManager& Sent() { return NoDieChallengeConfigManager::Instance(); }

const NoDieChallengeConfig* NoDieChallengeActivityModel::GetActivityConfig() const {
    return Sent().ChallengeActivityConfigs.empty() ? nullptr : &Sent().ChallengeActivityConfigs.front();
}

bool NoDieChallengeActivityModel::CheckCondition() const {
    const NoDieChallengeConfig* rules = GetActivityConfig();
    return rules && CommonUtils::IsOpenAfter(rules->PlayerMinLevel) && Admits(rules->OpenType, rules->OpenTypeParam);
}

bool NoDieChallengeActivityModel::IsActivityInReward() const {
    if (!ActivityEntity::IsActivityInReward() || !CheckCondition()) return false;
    for (int block = 1; block <= GetMaxEggCount(); ++block)
        if (EggStateOf(block) == ChallengeEggState::CanOpen) return true;
    return false;
}

// ---- The player's record

const StorageCookNoDieChallengeActivity* NoDieChallengeActivityModel::FindStorageActivityData() const {
    return PlayerSave().ActivityDataNew.ActivityNoDieChallenge.Find(StorageKey());
}

StorageCookNoDieChallengeActivity& NoDieChallengeActivityModel::GetStorageActivityData() {
    bool isNew = !FindStorageActivityData();
    auto& save = PlayerSave().ActivityDataNew.ActivityNoDieChallenge.GetOrAdd(StorageKey());
    if (isNew) save.Energy = NoDieChallengeEnergyModel::Instance().MaxEnergy();
    return save;
}

bool NoDieChallengeActivityModel::TakeDailyNotice() {
    Saved<int64_t>& lastNotice = GetStorageActivityData().LastDisplayEntryWindowTime;
    if (GameDay::IsToday(lastNotice)) return false;
    lastNotice = GameDay::Now();
    return !IsMapKnown;
}

// ---- The way

static int BlockLength() { return NoDieChallengeActivityModel::Instance().GetActivityConfig()->CheckPointStep; }

int NoDieChallengeActivityModel::GetLevelCount() const { return GetActivityConfig() ? GetActivityConfig()->LevelAmount : 0; }
int NoDieChallengeActivityModel::BlockOf(int levelId) const { return (levelId - 1) / BlockLength() + 1; }
int NoDieChallengeActivityModel::FirstOf(int block) const { return (block - 1) * BlockLength() + 1; }

int NoDieChallengeActivityModel::GetMaxLevelId() const {
    const StorageCookNoDieChallengeActivity* save = FindStorageActivityData();
    for (int id = GetLevelCount(); save && id > 0; --id)
        if (save->LevelResult.Get(std::to_string(id))) return id;
    return 0;
}

int NoDieChallengeActivityModel::GetRecommendLevelId() const {
    int next = GetMaxLevelId() + 1;
    return next <= GetLevelCount() ? next : 0;
}

int NoDieChallengeActivityModel::GetFlagDotIndex() const { return FirstOf(BlockOf(std::max(GetRecommendLevelId(), 1))); }

ActivityLevelState NoDieChallengeActivityModel::StateOf(int levelId) const {
    int won = GetMaxLevelId();
    return levelId <= won ? ActivityLevelState::Passed : levelId == won + 1 ? ActivityLevelState::Normal : ActivityLevelState::Unlock;
}

void NoDieChallengeActivityModel::ForceGotoLevel(int levelId) {
    for (int id = 1; id <= std::min(levelId, GetLevelCount()); ++id) GetStorageActivityData().LevelResult.Set(std::to_string(id), true);
}

void NoDieChallengeActivityModel::ForceBackToCheckPoint(int levelId) {
    if (levelId < 1 || !GetActivityConfig()) return;
    for (int id = FirstOf(BlockOf(levelId)); id <= GetLevelCount(); ++id) GetStorageActivityData().LevelResult.Set(std::to_string(id), false);
}

// ---- The cups

static std::string KeyOf(int block) { return fmt::format("milestone{}Reward", block); }

int NoDieChallengeActivityModel::GetMaxEggCount() const { return GetActivityConfig() ? GetLevelCount() / BlockLength() : 0; }

const NoDieChallengeMilestoneConfig* NoDieChallengeActivityModel::EggOf(int block) const {
    return block >= 1 && block <= GetMaxEggCount() ? Sent().GetMilestoneConfigByMilestoneId(block) : nullptr;
}

ChallengeEggState NoDieChallengeActivityModel::EggStateOf(int block) const {
    const StorageCookNoDieChallengeActivity* save = FindStorageActivityData();
    if (save && save->RewardResult.Get(KeyOf(block))) return ChallengeEggState::Opened;
    return EggOf(block) && GetMaxLevelId() >= block * BlockLength() ? ChallengeEggState::CanOpen : ChallengeEggState::Normal;
}

// Analytics know the cups as "easter", in a field that depends on the kind of goods.
static ItemChangeReasonArgs ReasonFor(int reward, const std::string& block) {
    using enum RewardType;
    auto is = [reward](auto... kinds) { return (RewardsConfig::IsType(reward, kinds) || ...); };
    if (is(Diamond, Energy, EnergyUnlimited)) return {ItemChangeReason::ClaimEventReward, "", "easter", block};
    if (is(Coin, Boost)) return {ItemChangeReason::ClaimEventReward, "easter", block};
    return {ItemChangeReason::ClaimEventReward};
}

// Unlimited energy as a reward makes the cherries unlimited, too.
RewardList NoDieChallengeActivityModel::GetReward(int block) {
    if (EggStateOf(block) != ChallengeEggState::CanOpen) return {};
    GetStorageActivityData().RewardResult.Set(KeyOf(block), true);
    RewardList rewards = CommonUtils::RewardStringToData(EggOf(block)->MilestoneReward);
    for (auto& [reward, count] : rewards) {
        CommonUtils::AddReward(reward, count, ReasonFor(reward, std::to_string(block)));
        if (reward == EndlessEnergyReward) NoDieChallengeEnergyModel::Instance().SetEnergyUnlimitedTime(count * int64_t{1000});
    }
    return rewards;
}

// ---- Its levels

const NoDieChallengeLevelConfig* NoDieChallengeActivityModel::Row(int activityLevelId) const {
    return RowWithId(Sent().ChallengeLevelConfigs, activityLevelId, [](const NoDieChallengeLevelConfig& row) { return row.ActivityLevelId; });
}

int NoDieChallengeActivityModel::GetLevelId(int activityLevelId) const {
    const NoDieChallengeLevelConfig* row = Row(activityLevelId);
    return row ? row->UnlockStatusLevelId : 0;
}

std::shared_ptr<const CopyConfig> NoDieChallengeActivityModel::GetLevelConfig(int, int activityLevelId, const MapConfigSet& kitchen) const {
    const NoDieChallengeLevelConfig* row = Row(activityLevelId);
    return row ? BorrowLevel(*row, kitchen) : nullptr;
}

std::shared_ptr<const TimelineConfig> NoDieChallengeActivityModel::GetTimelineConfig(int activityLevelId) const {
    return GuestsOf(Sent(), activityLevelId);
}
int NoDieChallengeActivityModel::GetUpgradeLevel(int upgradeId, int activityLevelId) const {
    return Sent().GetUpgradeLevel(upgradeId, activityLevelId);
}

bool NoDieChallengeActivityModel::CanPay() {
    if (!NoDieChallengeEnergyModel::Instance().IsEnergyEmpty()) return true;
    NoDieChallengeWindows::OfferEnergy();
    return false;
}

bool NoDieChallengeActivityModel::Pay(LevelCollection& level) {
    if (StateOf(level.ActivityLevelId) != ActivityLevelState::Normal) return false;   // chosen on the map of a season that is over
    NoDieChallengeEnergyModel& cherries = NoDieChallengeEnergyModel::Instance();
    levelSeason = ActivityId();
    wonRewards = {};
    paid = cherries.EnergyUnlimitedLeftTime() == 0 &&
           cherries.CostEnergy(1, {ItemChangeReason::PlayLevel, std::to_string(level.ActivityLevelId)});
    ForceBackToCheckPoint(level.ActivityLevelId);
    StorageManager::Instance().SaveToLocal();
    return true;
}

void NoDieChallengeActivityModel::GiveBack(LevelCollection& level) {
    if (IsLevelOfThisSeason() && std::exchange(paid, false))
        NoDieChallengeEnergyModel::Instance().AddEnergy(1, {ItemChangeReason::PassLevel, std::to_string(level.ActivityLevelId)});
}

void NoDieChallengeActivityModel::OnGameWin(LevelCollection& level) {
    if (!IsLevelOfThisSeason()) return;
    ForceGotoLevel(level.ActivityLevelId);
    wonRewards = GetReward(BlockOf(level.ActivityLevelId));
}

bool NoDieChallengeActivityModel::OnGameEnd(LevelCollection& level) {
    return NoDieChallengeWindows::ShowVictory(level, std::exchange(wonRewards, {}));
}
bool NoDieChallengeActivityModel::OnGameFail(LevelCollection& level) { return NoDieChallengeWindows::ShowDefeat(level); }

// If the level has failed, the player has just been asked whether to take another chance.
bool NoDieChallengeActivityModel::AskBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack,
                                                   const std::function<void()>& leave, bool failed) {
    return !failed && NoDieChallengeWindows::Warn(level, goBack, leave);
}

// If the season has ended since, and nothing is left to claim, the player is told so before returning to the lobby.
bool NoDieChallengeActivityModel::OnClickExit(LevelCollection& level) {
    std::function<void()> home = OwnedBy(*level.MapRoot, [type = level.ActivityType] { ActivityUtils::GoHome(type, false); });
    return !IsShown() && NoDieChallengeWindows::ShowEndNotice("UI_nodie_over", home);
}

void NoDieChallengeActivityModel::Preload() {
    for (const char* atlas : {"UINoDieChallengeAtlas", "UINoDieChallengeAtlas/Map", "WorldCommon"}) Atlases::Instance().Load(atlas);
}

bool NoDieChallengeActivityModel::OpenHome(bool recommendLevel) { return NoDieChallengeWindows::OpenMap(recommendLevel); }

void NoDieChallengeActivityModel::Report(OpsEventAction action, const std::string& data1, bool isAuto) const {
    ZIRA::Instance().SendEvent(OpsEvent{
        .eventId = ActivityId(), .eventType = OpsEventType::Challenge, .eventAction = action, .isAuto = isAuto, .data1 = data1});
}
