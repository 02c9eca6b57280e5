#include "game/schedule/ActivityEntityBaseModel.h"

#include "game/config/Text.h"
#include "game/core/GameDay.h"
#include "game/core/TimeUtils.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityModel.h"
#include "game/ui/EventDispatcher.h"

#include <map>

static int64_t Left(int64_t time) { return std::max<int64_t>(time - GameDay::Now(), 0); }

bool ActivityEntity::InitFromServerData(const ActivityRecord& record) {
    if (!TakeConfig(record.Config)) return false;
    bool isNew = std::exchange(data, record).ActivityId != record.ActivityId;
    data.StartTime += StartDelay();
    if (isNew) OnNewSeason();
    State before = currentState;
    UpdateState();
    if (currentState == before && before != State::Closed) OnActivityStateUpdate(before);   // its times may have changed, or the save
    return true;
}

bool ActivityEntity::Admits(const std::vector<int>& openType, const std::vector<int>& openTypeParam) const {
    auto& admitted = PlayerSave().ActivityDataNew.Admitted;
    int kind = static_cast<int>(data.ActivityType);
    if (!data.ActivityId.empty() && admitted.Get(kind) == data.ActivityId) return true;
    if (!ActivityModel::CheckOpenType(openType, openTypeParam)) return false;
    if (GameDay::Now() >= data.StartTime) admitted.Set(kind, data.ActivityId);
    return true;
}

ActivityEntity::State ActivityEntity::FindState() const {
    bool open = !data.ActivityId.empty() && !data.ManualEnd && CheckCondition() &&
                ActivityModel::Instance().IsActivityResourcesDownloaded(data.ActivityId);
    int64_t now = GameDay::Now();
    if (!open || now < data.StartTime) return State::Closed;
    return now < data.EndTime ? State::Running : now < data.RewardEndTime ? State::Reward : State::Ended;
}

void ActivityEntity::UpdateState() {
    if (data.ActivityId.empty()) return;
    State old = std::exchange(currentState, FindState());
    if (old == currentState) return;
    OnActivityStateUpdate(old);
    EventDispatcher::Raise(ActivityUpdateEvent{});   // shows and hides buttons, closes windows
}

bool ActivityEntity::IsInActivityPeriod() const {
    int64_t now = GameDay::Now();
    return ActivityModel::Instance().IsActivityResourcesDownloaded(data.ActivityId) && !data.ManualEnd && data.StartTime <= now && now < data.EndTime;
}

bool ActivityEntity::IsInRewardPeriod() const {
    int64_t now = GameDay::Now();
    return ActivityModel::Instance().IsActivityResourcesDownloaded(data.ActivityId) && !data.ManualEnd && data.EndTime < now &&
           now < data.RewardEndTime;
}

bool ActivityEntity::IsActivityOpened() const { return IsInActivityPeriod() && CheckCondition(); }
bool ActivityEntity::IsActivityInReward() const { return IsInRewardPeriod(); }

// ---- Times

int64_t ActivityEntity::GetStateTime() const {
    const int64_t since[] = {GameDay::Now(), data.StartTime, data.EndTime, data.RewardEndTime};
    return data.ActivityId.empty() ? 0 : std::max<int64_t>(GameDay::Now() - since[static_cast<size_t>(currentState)], 0);
}

int64_t ActivityEntity::GetStateLastTime() const {
    const int64_t until[] = {data.StartTime, data.EndTime, data.RewardEndTime, 0};
    return data.ActivityId.empty() ? 0 : Left(until[static_cast<size_t>(currentState)]);
}

int64_t ActivityEntity::GetActivityLeftTime() const { return Left(data.EndTime); }

std::string ActivityEntity::GetStateLastTimeString() const { return CommonUtils::FormatLongToTimeStr(GetStateLastTime()); }
std::string ActivityEntity::GetActivityLeftTimeString() const { return CommonUtils::FormatLongToTimeStr(GetActivityLeftTime()); }

int ActivityEntity::GetDayNum(int64_t time) const {
    return static_cast<int>(((time > 0 ? time : GameDay::Now()) - data.StartTime) / GameDay::day);
}

// ---- Which model takes the records of a type

static std::map<EActivityType, ActivityRegistry::Get>& Models() {
    static auto* all = new std::map<EActivityType, ActivityRegistry::Get>;
    return *all;
}

ActivityRegistry::Entry::Entry(std::initializer_list<EActivityType> types, Get get) {
    for (EActivityType type : types) {
        if (Models().emplace(type, get).second) continue;
        fmt::print(stderr, "Two models are registered for {}\n", ToString(type));
        std::abort();
    }
}

ActivityRegistry::Get ActivityRegistry::Find(EActivityType type) {
    auto found = Models().find(type);
    return found == Models().end() ? nullptr : found->second;
}
