#include "game/activity/challenge/collect/CollectionRankActivityModel.h"

#include "game/core/TextUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/save/StorageActivity.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"
#include "game/services/ZIRA.h"

ACTIVITY(CollectionRankActivityModel, EActivityType::OPS_EVENT_TYPE_COLLECTION_RANK)
LEVEL_PART(CollectionRankActivityModel, 25)          // after the winning streaks, which are worth more and warn first

static constexpr int smiles = 1;                     // the only kind of thing that is collected so far

const CollectionRankActivityConfig* CollectionRankActivityModel::Rules() const {
    const auto& rows = CollectionRankActivityConfigManager::Instance().CollectionRankActivityConfigs;
    return rows.empty() ? nullptr : &rows.front();
}

// There is no race without rivals.
bool CollectionRankActivityModel::CheckCondition() const {
    const auto& tables = CollectionRankActivityConfigManager::Instance();
    return Rules() && Rules()->CollectionType == smiles && !tables.CollectionRankRobotConfigs.empty() &&
           !tables.CollectionRankRobotBehaviorConfigs.empty() && Admits(Rules()->OpenType, Rules()->OpenTypeParam);
}

const StorageCookCollectionRankActivity* CollectionRankActivityModel::FindRecord() const {
    return PlayerSave().ActivityDataNew.ActivityCollectionRank.Find(StorageKey());
}

StorageCookCollectionRankActivity& CollectionRankActivityModel::Record() {
    return PlayerSave().ActivityDataNew.ActivityCollectionRank.GetOrAdd(StorageKey());
}

// ---- Smiles and boxes

// The entry for `task` in a list; empty beyond its end.
static std::string_view PartOf(std::string_view text, char separator, int task) {
    std::vector<std::string_view> parts = Split(text, separator);
    return task >= 1 && task <= std::ssize(parts) ? parts[static_cast<size_t>(task - 1)] : std::string_view();
}

int CollectionRankActivityModel::GetScore() const { return FindRecord() ? FindRecord()->CollectionNumber.Get() : 0; }

// A task that takes no smiles is a mistake in the table: it is ignored, with all tasks after it.
int CollectionRankActivityModel::GetTaskNumber() const {
    int count = 0;
    while (GetTaskCollectionNumber(count + 1) > 0) ++count;
    return count;
}

int CollectionRankActivityModel::GetTaskCollectionNumber(int task) const {
    return Rules() ? ParseNumber<int>(PartOf(Rules()->QuestNum, '#', task)).value_or(0) : 0;
}

int CollectionRankActivityModel::GetCurrentTaskId() const {
    int next = (FindRecord() ? std::max(FindRecord()->ClaimedStage.Get(), 0) : 0) + 1;
    return next <= GetTaskNumber() ? next : 0;
}

int CollectionRankActivityModel::GetCurrentTaskProgress() const { return FindRecord() ? FindRecord()->TaskCollectionNumber.Get() : 0; }

CollectionRankActivityModel::Progress CollectionRankActivityModel::GetShownProgress() const {
    int task = HasOpenedBoxes() ? openedBoxes.front().task : GetCurrentTaskId(), needed = GetTaskCollectionNumber(task);
    return {task, HasOpenedBoxes() ? needed : GetCurrentTaskProgress(), needed};
}

RewardList CollectionRankActivityModel::GetTaskReward(int task) const {
    return Rules() ? CommonUtils::RewardStringToData(PartOf(Rules()->QuestReward, ';', task)) : RewardList();
}

int CollectionRankActivityModel::GetTaskBox(int task) const {
    return Rules() ? ParseNumber<int>(PartOf(Rules()->QuestBox, '#', task)).value_or(1) : 1;
}

std::string CollectionRankActivityModel::GetTaskBoxImage(int task) const {
    return fmt::format("CollectionRankAtlas:CollectChallenge_PromptImage_{}", GetTaskBox(task));
}

void CollectionRankActivityModel::AddScore(int count) {
    if (count > 0 && IsActivityOpened()) Collect(count);
}

void CollectionRankActivityModel::Collect(int count) {
    StorageCookCollectionRankActivity& record = Record();
    if (IsActivityOpened()) record.ShowedEndTip = false;     // a clock that was ahead had ended it early
    record.CollectionNumber += count;
    int task = GetCurrentTaskId();
    if (task == 0) return;
    record.TaskCollectionNumber += count;
    if (record.TaskCollectionNumber >= GetTaskCollectionNumber(task)) OpenBox(task);
}

// The next box starts from no smiles.
void CollectionRankActivityModel::OpenBox(int task) {
    Record().TaskCollectionNumber = 0;
    Record().ClaimedStage = task;
    RewardList rewards = GetTaskReward(task);
    CommonUtils::AddRewards(rewards, {ItemChangeReason::ClaimEventReward, ActivityId()});
    openedBoxes.push_back({task, std::move(rewards)});
}

// ---- In levels

// The race may end during a level: guests then leave no more smiles, but those already collected count.
bool CollectionRankActivityModel::TakesPart(const LevelCollection& level) const {
    return IsActivityOpened() || (IsActivityInReward() && level.LevelResult && level.LevelResult->CurrentSmileCount > 0);
}

float CollectionRankActivityModel::SmileRatio() const { return IsActivityOpened() ? Rules()->CollectionSmileRatio : 0; }

void CollectionRankActivityModel::SaveResult(LevelCollection& level) {
    int count = level.LevelResult->CurrentSmileCount;
    ZIRA::Instance().SendItemChangeEvent(Item::EventStar, count, GetScore(),
                                         {ItemChangeReason::PassLevel, std::to_string(level.LevelId), "Collection_Rank"});
    if (count < 1) return;
    Collect(count);
    newSmiles = count;
}

void CollectionRankActivityModel::Report(OpsEventAction action, const std::string& data1, const std::string& data2, bool isAuto) const {
    ZIRA::Instance().SendEvent(OpsEvent{.eventId = ActivityId(), .eventType = OpsEventType::CollectionRank, .eventAction = action, .isAuto = isAuto,
                                        .data1 = data1, .data2 = data2});
}
