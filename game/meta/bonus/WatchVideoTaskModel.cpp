#include "game/meta/bonus/WatchVideoTaskModel.h"

#include "game/ads/AdLogicManager.h"
#include "game/ads/AdLogicModel.h"
#include "game/ads/RewardAdConfigManager.h"
#include "game/config/GameConfigManager.h"
#include "game/core/GameDay.h"
#include "game/core/ServerClock.h"
#include "game/economy/RewardUtils.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/world/CareerUtils.h"

static constexpr int64_t day = 86'400;               // seconds

static int64_t Now() { return GameDay::Guess(PlayerSave().AdTaskData.LastWatchAdTime) / 1000; }

// How many steps of the ladder are done; a broken save may have a negative number.
static size_t Watched() { return static_cast<size_t>(std::max(0, PlayerSave().AdTaskData.WatchCnt.Get())); }

// Also null if its row has no rewards, or fewer amounts than rewards.
const AdTaskConfig* WatchVideoTaskModel::Ladder() const {
    const AdTaskConfig* row = AdLogicModel::Instance().Ladder(PlayerSave().AdTaskData.TaskUserClass);
    bool whole = row && !row->RewardIDS.empty() && row->RewardNums.size() >= row->RewardIDS.size();
    return whole ? row : nullptr;
}

bool WatchVideoTaskModel::IsRVUnlocked() const {
    const AdConfig* config = AdLogicModel::Instance().AdConfig();
    return CommonUtils::IsOpenAfter(config ? config->ADRewardLevel : 9999);
}

bool WatchVideoTaskModel::IsRewardVideoReady() const { return IsRVUnlocked() && AdLogicManager::Instance().IsRewardVideoReady(); }

bool WatchVideoTaskModel::IsAdAllWatched() const {
    const AdTaskConfig* ladder = Ladder();
    return !ladder || Watched() >= ladder->RewardIDS.size();
}

bool WatchVideoTaskModel::CanWatchAd() const { return !IsAdAllWatched() && GetWaitLeftSecond() == 0 && IsRewardVideoReady(); }

std::vector<WatchVideoTaskModel::Step> WatchVideoTaskModel::Steps() const {
    std::vector<Step> steps;
    const AdTaskConfig* ladder = Ladder();
    for (size_t i = 0; ladder && i < ladder->RewardIDS.size(); ++i)
        steps.push_back({ladder->RewardIDS[i], ladder->RewardNums[i], i < ladder->IsSpecialReward.size() && ladder->IsSpecialReward[i] == 1,
                         i < Watched()});
    return steps;
}

const RewardsConfig* WatchVideoTaskModel::GetCurrentReward() const {
    std::vector<Step> steps = Steps();
    return steps.empty() ? nullptr : GameConfigManager::Instance().GetReward(steps[std::min(Watched(), steps.size() - 1)].reward);
}

// ---- Waiting. A clock that was ahead never makes anybody wait longer than the tables say.

int WatchVideoTaskModel::GetWaitLeftSecond() const {
    const StorageAdTask& record = PlayerSave().AdTaskData;
    const AdTaskConfig* ladder = Ladder();
    if (!ladder || ladder->WaitTime.empty() || record.WatchCnt < 1 || record.LastWatchAdTime < 1000) return 0;
    int wait = ladder->WaitTime[std::min(static_cast<size_t>(record.WatchCnt), ladder->WaitTime.size() - 1)];
    int64_t since = Now() - record.LastWatchAdTime / 1000;
    return since >= 0 && since < wait ? static_cast<int>(wait - since) : 0;
}

int WatchVideoTaskModel::GetResetLeftTime() const {
    const StorageAdTask& record = PlayerSave().AdTaskData;
    if (record.TaskUserClass == 0 || !Ladder()) return 0;
    if (!IsAdAllWatched()) return -1;
    int64_t now = Now(), last = record.LastWatchAdTime / 1000, begun = record.LastResetTime / 1000;
    int64_t next = (last / day + 1) * day + 5;
    if (begun / day != now / day) next = std::min(next, last + 7200);
    return static_cast<int>(std::clamp<int64_t>(next - now, 0, day + 5));
}

bool WatchVideoTaskModel::TryResetTask() {
    int left = GetResetLeftTime();
    if (left == 0) ResetTask();
    // If a clock was ahead, the last video counts as watched now: otherwise the player would have to wait until that time.
    StorageAdTask& record = PlayerSave().AdTaskData;
    int64_t now = Now();
    if (left > 0 && !ServerClock::Instance().IsAwaitingAnswer() && record.LastWatchAdTime / 1000 > now) record.LastWatchAdTime = now * 1000;
    return left == 0;
}

void WatchVideoTaskModel::ResetTask() {
    StorageAdTask& record = PlayerSave().AdTaskData;
    record.TaskUserClass = StoreUIModel::Instance().GetClientType();
    record.WatchCnt = 0;
    record.LastResetTime = GameDay::Guess();
}

// ---- A video

bool WatchVideoTaskModel::TryShowRewardAd(RewardedVideoPositionEnum position, std::function<void(bool)> done) {
    if (!CanWatchAd()) return false;
    ZIRA::Instance().SendEvent(MonetizationAdEvent{.placement = RewardedVideoPositionToMonetizationAdEventPlacement(position)});
    return AdLogicManager::Instance().PlayVideo(AdLogicManager::NameOf(position), [this, position, done = std::move(done)](bool watched) {
        if (watched) GiveReward(position);
        if (done) done(watched);
    });
}

void WatchVideoTaskModel::GiveReward(RewardedVideoPositionEnum position) {
    std::vector<Step> steps = Steps();
    StorageAdTask& record = PlayerSave().AdTaskData;
    size_t place = Watched();
    if (place >= steps.size()) return;
    record.WatchCnt = static_cast<int>(place) + 1;
    record.LastWatchAdTime = GameDay::Guess();
    CommonUtils::AddReward(steps[place].reward, steps[place].count, {ItemChangeReason::Ads});
    StorageManager::Instance().SaveToLocal();
    AdLogicManager::ReportReward(position, {.rewardAmount = steps[place].count,
                                            .data1 = std::to_string(place),
                                            .data2 = std::to_string(steps[place].reward)});
}

void WatchVideoTaskModel::ClearWatchVideoCD() { PlayerSave().AdTaskData.LastWatchAdTime = 0; }

void WatchVideoTaskModel::DebugFullTask() {
    PlayerSave().AdTaskData.WatchCnt = static_cast<int>(Steps().size());
    PlayerSave().AdTaskData.LastWatchAdTime = GameDay::Guess();
}
