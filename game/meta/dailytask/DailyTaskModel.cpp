#include "game/meta/dailytask/DailyTaskModel.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/GameConfigManager.h"
#include "game/core/DebugFlags.h"
#include "game/core/DelayActionManager.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/meta/RewardLists.h"
#include "game/meta/dailytask/DailyTaskKinds.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"

static constexpr auto video = RewardedVideoPositionEnum::E_RefreshDailyTask;

CHECK_STEP(CheckDailyTask) {
    return !ClientMgr::Instance().IsMap99 && DailyTaskModel::Instance().GetRedPointState() &&
           UIManager::Instance().OpenWindow("Common/DailyTask", UIWindowType::Normal);
}

static const TaskConfig* Row(int taskId) {
    return taskId > 0 ? FindRow(GameConfigManager::Instance().TaskConfigs, taskId, &TaskConfig::Id) : nullptr;
}

// The three lists in the save have the same order, but may be too short or contain anything.
static int TaskIn(int slot) {
    const auto& tasks = PlayerSave().LastTaskVavorevContent;
    return slot >= 0 && static_cast<size_t>(slot) < tasks.Size() ? CommonUtils::StringToInt(tasks[static_cast<size_t>(slot)]) : 0;
}

static bool IsClaimed(int slot) {
    const auto& paid = PlayerSave().LastTaskVavorevRewardFetched;
    return static_cast<size_t>(slot) >= paid.Size() || paid[static_cast<size_t>(slot)];
}

const TaskConfig* DailyTaskModel::GetTask(int slot) const { return Row(TaskIn(slot)); }

int DailyTaskModel::GetProgress(int slot) const {
    const auto& progress = PlayerSave().LastTaskVavorevProgress;
    return slot >= 0 && static_cast<size_t>(slot) < progress.Size() ? progress[static_cast<size_t>(slot)] : 0;
}

// ---- The day and the week

void DailyTaskModel::Init() {
    inited = true;
    RefreshAllEventListener();
}

void DailyTaskModel::RefreshAllEventListener() {
    if (!inited) return;   // the tables are not loaded yet
    for (int slot = 0; slot < Slots; ++slot) {
        Listen(slot);
        LastNotifyProgress[static_cast<size_t>(slot)] = static_cast<float>(GetProgress(slot));
    }
    SetRedPoint();
}

void DailyTaskModel::Step() {
    checkTime -= Clock::Instance().Delta();
    if (checkTime >= 0 || !inited || !ShouldShowTaskIcon()) return;
    checkTime = 60;
    CheckData();
}

bool DailyTaskModel::ShouldShowTaskIcon() const {
    bool unlocked =
        DebugFlags::Current().AllFeatures || CommonUtils::IsOpenFrom(GameConfigManager::Instance().GlobalConfig.DailyTaskUnlockLevel);
    return unlocked && !ClientMgr::Instance().IsInTheWorld();
}

// The day and the week begin at midnight, local time. Noon is added to the stored midnight, so that it belongs to the same day even if
// the clocks were changed in the night.
static constexpr int64_t noon = 12 * GameDay::hour;

static int64_t Monday(int64_t time, int weeks) {
    int64_t day = CommonUtils::ConvertToLocalTime(time).Midnight().ToMilliseconds() / GameDay::day;
    return CommonUtils::GetLocalMidnight(time, 7 * weeks - static_cast<int>((day + 3) % 7));   // 1970 began on a Thursday
}

int64_t DailyTaskModel::GetRefreshTime() const {
    int64_t since = PlayerSave().LastCreateDailyTaskTime, now = GameDay::Guess(since);
    return now < since ? 0 : std::max<int64_t>(0, CommonUtils::GetLocalMidnight(since + noon, 1) - now);
}

int64_t DailyTaskModel::GetRefreshActivationLeftTime() const {
    int64_t since = PlayerSave().LastRefreshActivationTime, now = GameDay::Guess(since);
    return now < since ? 0 : std::max<int64_t>(0, Monday(since + noon, 1) - now);
}

void DailyTaskModel::CheckData() {
    StorageCook& save = PlayerSave();
    if (save.LastTaskRefreshTime == 0 || !save.IsNewDailyTaskSystem || save.LastTaskVavorevContent.Size() < Slots || GetRefreshTime() == 0) Renew();
    // Another version of the game may have chosen a task that is unknown here. It is replaced, unless the player has begun it there.
    for (int slot = 0; slot < Slots; ++slot)
        if (TaskIn(slot) > 0 && !GetTask(slot) && !IsClaimed(slot) && GetProgress(slot) == 0) RefreshOneDailyTask(slot);
    if (GetRefreshActivationLeftTime() > 0) return;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventDailyTaskPointsReset, std::to_string(save.CurrentActivation));
    save.CurrentActivation = 0;
    save.ClaimedActivationStage.Clear();
    save.LastRefreshActivationTime = Monday(GameDay::Guess(), 0);
    SetRedPoint();
}

void DailyTaskModel::Renew() {
    StorageCook& save = PlayerSave();
    save.IsNewDailyTaskSystem = IsRefreshDayed = true;
    save.LastTaskVavorevContent.Clear();
    save.LastTaskVavorevRewardFetched.Clear();
    save.LastTaskVavorevProgress.Clear();
    for (int slot = 0; slot < Slots; ++slot) {
        save.LastTaskVavorevContent.Add("0");
        save.LastTaskVavorevRewardFetched.Add(false);
        save.LastTaskVavorevProgress.Add(0);
    }
    for (int slot = 0; slot < Slots; ++slot) RefreshOneDailyTask(slot);
    save.LastTaskRefreshTime = GameDay::Guess();
    save.LastCreateDailyTaskTime = CommonUtils::GetLocalMidnight(GameDay::Guess());
}

// ---- Which tasks

void DailyTaskModel::RefreshOneDailyTask(int slot) {
    StorageCook& save = PlayerSave();
    auto place = static_cast<size_t>(slot);
    if (slot < 0 || slot >= Slots || place >= save.LastTaskVavorevContent.Size()) return;
    int previous = TaskIn(slot);
    save.LastTaskVavorevContent.Set(place, "0");
    const TaskConfig* task = Draw(previous);
    save.LastTaskVavorevContent.Set(place, std::to_string(task ? task->Id : 0));
    save.LastTaskVavorevRewardFetched.Set(place, false);
    save.LastTaskVavorevProgress.Set(place, 0);
    LastNotifyProgress[place] = 0;
    Listen(slot);
    SetRedPoint();
}

// Tasks that teach something come first, in their order. The others are drawn at random from those that can be done now, but no two of
// the same category, nor the previous one again.
const TaskConfig* DailyTaskModel::Draw(int previous) const {
    const TaskConfig* first = nullptr;
    std::vector<const TaskConfig*> rows;
    std::vector<int> weights;
    for (const TaskConfig& row : GameConfigManager::Instance().TaskConfigs) {
        bool taken = false, alike = false;
        for (int slot = 0; slot < Slots; ++slot) {
            const TaskConfig* other = GetTask(slot);
            taken = taken || other == &row;
            alike = alike || (other && other->Category == row.Category);
        }
        if (row.Guide > 0 && !taken && !PlayerSave().FinishedGuideTaskIds.Contains(row.Id) && (!first || row.Guide < first->Guide)) first = &row;
        if (row.Valid != 1 || alike || row.Id == previous || !CanBeDone(row.Type)) continue;
        rows.push_back(&row);
        weights.push_back(row.Probability);
    }
    return first ? first : rows.empty() ? nullptr : rows[static_cast<size_t>(Random::Instance().Weighted(weights))];
}

bool DailyTaskModel::RefreshByVideo(int slot, std::function<void()> done) {
    int before = TaskIn(slot);
    return AdLogicManager::Instance().TryShowRewardedVideo(video, [this, slot, before, done = std::move(done)](bool watched) {
        if (!watched || TaskIn(slot) != before) return;
        RefreshOneDailyTask(slot);
        if (done) done();
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventDailyTaskRefresh, std::to_string(before), std::to_string(TaskIn(slot)));
        AdLogicManager::ReportReward(video, {.data1 = std::to_string(before)});
    });
}

// ---- What they count

void DailyTaskModel::Listen(int slot) {
    const TaskConfig* task = GetTask(slot);
    counting[static_cast<size_t>(slot)] = task ? CountForTask(task->Type, [this, slot](int amount) { Count(slot, amount); }) : Subscription();
}

void DailyTaskModel::Count(int slot, int amount) {
    const TaskConfig* task = GetTask(slot);
    StorageCook& save = PlayerSave();
    auto place = static_cast<size_t>(slot);
    if (!task || place >= save.LastTaskVavorevProgress.Size()) return;
    int progress = CappedSum(GetProgress(slot), amount);
    save.LastTaskVavorevProgress.Set(place, progress);
    if (task->Guide > 0 && progress >= task->Count && !save.FinishedGuideTaskIds.Contains(task->Id)) save.FinishedGuideTaskIds.Add(task->Id);
    SetRedPoint();
    DelayActionManager::Instance().DebounceInMainThread("daily task progress", 100, [] { EventDispatcher::Raise(DailyTaskProgressEvent{}); });
}

// ---- What they bring

DailyTaskState DailyTaskModel::GetDailyTaskState(int slot, bool report) const {
    const TaskConfig* task = GetTask(slot);
    if (!task || IsClaimed(slot)) return DailyTaskState::ENDED;
    if (GetProgress(slot) >= task->Count) return DailyTaskState::CLAM;
    return AdLogicManager::Instance().ShouldShowRV(video, report) ? DailyTaskState::AD : DailyTaskState::ONTASK;
}

bool DailyTaskModel::ClaimDailyTaskReward(int slot, int taskId) {
    const TaskConfig* task = GetTask(slot);
    if (!task || task->Id != taskId || GetDailyTaskState(slot) != DailyTaskState::CLAM) return false;
    StorageCook& save = PlayerSave();
    save.LastTaskVavorevRewardFetched.Set(static_cast<size_t>(slot), true);
    save.CurrentActivation += task->Point;
    DiamondModel::Instance().AddDiamond(task->Diamond, {ItemChangeReason::TaskReward, std::to_string(taskId)});
    StorageManager::Instance().SaveToLocal();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventDailyTaskFinish, std::to_string(taskId), std::to_string(save.CurrentActivation));
    SetRedPoint();
    return true;
}

int DailyTaskModel::GetActivation() const { return PlayerSave().CurrentActivation; }

int DailyTaskModel::GetMaxActivationNeedValue() const {
    const std::vector<FrenzyPointConfig>& stages = GameConfigManager::Instance().FrenzyPointConfigs;
    return stages.empty() ? -1 : stages.back().RequirePoint;
}

ActivationStageState DailyTaskModel::GetActivationState(const FrenzyPointConfig& stage) const {
    if (GetActivation() < stage.RequirePoint) return ActivationStageState::CanNotClaim;
    return PlayerSave().ClaimedActivationStage.Contains(stage.Id) ? ActivationStageState::Claimed : ActivationStageState::CanClaim;
}

bool DailyTaskModel::ClaimActivationReward(int stageId) {
    const FrenzyPointConfig* stage = FindRow(GameConfigManager::Instance().FrenzyPointConfigs, stageId, &FrenzyPointConfig::Id);
    if (!stage || GetActivationState(*stage) != ActivationStageState::CanClaim) return false;
    std::optional<RewardList> rewards = ReadRewards(stage->RewardType, stage->RewardCount, ';');
    if (!rewards) return false;
    PlayerSave().ClaimedActivationStage.Add(stageId);
    GiveRewards(*rewards, {ItemChangeReason::DailyTaskPointsReward, std::to_string(stageId)});
    SetRedPoint();
    CommonGetRewardController::Open(*rewards, {}, {}, {.times = "", .flight = 0.8f});
    return true;
}

bool DailyTaskModel::GetRedPointState() const {
    if (PlayerSave().LastCreateDailyTaskTime == 0) return false;
    for (int slot = 0; slot < Slots; ++slot)
        if (GetDailyTaskState(slot) == DailyTaskState::CLAM) return true;
    return std::ranges::any_of(GameConfigManager::Instance().FrenzyPointConfigs, [this](const FrenzyPointConfig& stage) {
        return GetActivationState(stage) == ActivationStageState::CanClaim;
    });
}

void DailyTaskModel::SetRedPoint() const { RedPointCenter::Instance().Set("dailyTask", GetRedPointState()); }

int DailyTaskModel::GetFinishDailyTaskNum() const {
    int finished = 0;
    for (int slot = 0; slot < Slots; ++slot) finished += GetTask(slot) && IsClaimed(slot);
    return finished;
}

// ---- For the debug tools

void DailyTaskModel::Debug_finishAllDailyTask() {
    for (int slot = 0; slot < Slots; ++slot)
        if (const TaskConfig* task = GetTask(slot)) PlayerSave().LastTaskVavorevProgress.Set(static_cast<size_t>(slot), task->Count);
    SetRedPoint();
}

void DailyTaskModel::Debug_refreshDailyTask() {
    PlayerSave().LastCreateDailyTaskTime = 0;
    CheckData();
}
