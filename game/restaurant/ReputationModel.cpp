/*
 * Works out a restaurant's level, and keeps in the save which rewards are owed and when the
 * current earning period began. Refresh() is the centre: it sets level and progress, marks newly
 * reached levels as owed, and queues the window for the lowest one. TakeReward() settles that one
 * and refreshes again, so that the next comes up. Until then, the level shown stays behind the
 * real one.
 */
#include "game/restaurant/ReputationModel.h"

#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/core/GameDay.h"
#include "game/economy/CoinModel.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/ReputationManager.h"
#include "game/restaurant/ReputationUIController.h"
#include "game/restaurant/UpgradeEvents.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ItemChange.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/world/ClientMgr.h"

// Restaurants earn even without a server.
static int64_t Now(const StorageCookReputationData& record) { return GameDay::Guess(record.StartTime); }

ReputationModel::ReputationModel(int mapId) : MapId(mapId) {
    // Without tables the list stays empty and Refresh() does nothing. Row() finds a level by its
    // place, so levels must run from 1 without gaps.
    if (auto tables = MapConfigManager::Instance().GetMapConfigSet(mapId)) configList = tables->Reputationconfigs;
    std::ranges::sort(configList, {}, &ReputationConfig::Level);
    LevelMax = static_cast<int>(configList.size());
    Refresh();
}

const ReputationConfig* ReputationModel::Row(int level) const {
    return level >= 1 && level <= LevelMax ? &configList[static_cast<size_t>(level) - 1] : nullptr;
}

StorageCookReputationData& ReputationModel::Record() const {
    StorageCookReputationData& record = PlayerSave().ReputationDate.GetOrAdd(MapId);
    record.Mapid = MapId;
    return record;
}

// What the furniture adds.
int ReputationModel::AcquirePrestige() const {
    const StorageFurnitureData* room = PlayerSave().MapFurniture.Find(MapId);
    auto tables = MapConfigManager::Instance().GetMapConfigSet(MapId);
    int sum = 0;
    if (room && tables)
        for (int id : room->AddPrestige)
            if (const FurnitureConfig* piece = tables->GetFurnitureById(id)) sum += piece->prestige;
    return sum;
}

void ReputationModel::Refresh() {
    if (configList.empty()) return;
    // Must come before CurExp changes: it keeps the progress from before the reward, and later
    // calls leave it alone while one is owed.
    if (!HasReward()) seenExp = CurExp;
    int all = NewUpgradeManager::Instance().GetReputationByMap(MapId) + AcquirePrestige();
    // Counts the rows whose Reputation is reached, which must rise with the level. With rows at
    // 10, 30 and 60, a sum of 30 gives level 2.
    Level = static_cast<int>(std::ranges::upper_bound(configList, all, {}, &ReputationConfig::Reputation) - configList.begin());
    const ReputationConfig* next = Row(Level + 1);
    CurExp = next ? all : all - Row(Level)->Reputation;
    CurNeedExp = next ? next->Reputation : 0;

    StorageCookReputationData& record = Record();
    record.Level = Level;
    firstOwed = 0;
    if (Level < 1) return;
    if (record.StartTime == 0) record.StartTime = Now(record);
    // In Reward, true is owed and false is taken; no entry means newly reached. Going down leaves
    // the lowest owed level in firstOwed, and a level lost and regained isn't paid twice.
    for (int level = Level; level >= 1; --level) {
        if (!record.Reward.Contains(level)) record.Reward.Set(level, true);
        if (record.Reward.Get(level)) firstOwed = level;
    }
    ShowReward();
}

// ---- Rewards

int ReputationModel::ShowCurExp() const {
    if (!HasReward()) return CurExp;
    const ReputationConfig* before = Row(firstOwed - 1);
    // With rows at 10 and 30 and a jump from 5 to 35, the bar shows 5/10 first and, once that
    // reward is taken, 10/30.
    return std::clamp(seenExp, before ? before->Reputation : 0, Row(firstOwed)->Reputation);
}
int ReputationModel::ShowCurNeedExp() const { return HasReward() ? Row(firstOwed)->Reputation : CurNeedExp; }

RewardList ReputationModel::NextRewards() const {
    const ReputationConfig* row = Row(ShowLevel() + 1);
    if (!row) return {};
    return CommonUtils::RewardsOf(
        {{row->Reward1_ID, row->Reward1_Value}, {row->Reward2_ID, row->Reward2_Value}, {row->Reward3_ID, row->Reward3_Value}});
}

RewardList ReputationModel::TakeReward() {
    if (!HasReward()) return {};
    // Read before the level is marked as taken, since Refresh() moves firstOwed on.
    RewardList rewards = NextRewards();
    Record().Reward.Set(firstOwed, false);
    CommonUtils::AddRewards(rewards, {ItemChangeReason::Tutorial});
    StorageManager::Instance().SaveToLocal();
    Refresh();
    RedPointCenter::Instance().Set("reputation", HasReward());
    EventDispatcher::Raise(ReputationChangedEvent{MapId});
    return rewards;
}

// While the player is in this restaurant, the window opens by itself, once for each level.
void ReputationModel::ShowReward() {
    // The exchange comes last, so that a reward in another restaurant isn't counted as announced.
    if (!HasReward() || MapId != ClientMgr::Instance().CurrMapId() || std::exchange(queued, firstOwed) == firstOwed) return;
    // Captures the id, not the model, which the manager's Init() may have replaced by then. Each
    // way out calls EndCur, since the turn lasts until then.
    UpdateCheckManager::Instance().Add(UpdateCheckType::reputation, [mapId = MapId] {
        ReputationModel* due = ReputationManager::Instance().GetModel(mapId);
        if (mapId != ClientMgr::Instance().CurrMapId() || !due->HasReward()) {
            due->queued = 0;
            return UpdateCheckManager::Instance().EndCur(UpdateCheckType::reputation);
        }
        ReputationUIController::Open(mapId, [mapId] {
            UpdateCheckManager::Instance().EndCur(UpdateCheckType::reputation);
            if (ReputationModel* model = ReputationManager::Instance().GetModel(mapId)) model->Refresh();
        });
    });
}

// ---- Coins that it earns by itself

int ReputationModel::IdleIncome() const {
    const ReputationConfig* row = Row(std::max(Level, 1));
    return row ? row->IdleIncome : 0;
}

int64_t ReputationModel::IdleLeft() const {
    StorageCookReputationData& record = Record();
    int64_t now = Now(record);
    if (record.StartTime > now) record.StartTime = now;     // it was counted from a clock that was ahead
    const ReputationConfig* row = Row(std::max(Level, 1));
    // IdleTime is in seconds, the rest in milliseconds: with 600 and a start 200,000 ago, 400,000
    // are left.
    return record.StartTime + (row ? row->IdleTime : 0) * 1000LL - now;
}

void ReputationModel::EndIdleTime() { Record().StartTime = 1; }   // long ago; 0 means not begun

int ReputationModel::TakeIncome() {
    if (!Earns() || IdleLeft() > 0) return 0;
    StorageCookReputationData& record = Record();
    // The new period begins now, not when the old one ended, so a long wait still brings one
    // portion.
    record.StartTime = Now(record);
    record.GetTime.Clear();                                 // an older version stored these times, but nothing reads them
    CoinModel::Instance().AddCoin(IdleIncome(), {ItemChangeReason::CreateProfile});
    StorageManager::Instance().SaveToLocal();
    return IdleIncome();
}
