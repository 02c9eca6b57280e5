#include "game/schedule/ActivityModel.h"

#include "engine/core/Log.h"
#include "game/config/GameConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/downloads/ActivityFile.h"
#include "game/downloads/DownloadManager.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/schedule/ActivityEntityBaseModel.h"
#include "game/schedule/SeasonRequest.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"
#include "proto/activity.pb.h"

using namespace Tessaly::Network::API::Protocol;

// ---- The server's list

// Asks again with each heartbeat until there is a list: a lost answer delays the seasons by half a minute, not all evening.
void ActivityModel::Created() {
    Keep(APIManager::Instance().ServerTimeReceived.Add([this] {
        if (wanted && !asking && !HasList()) RequestList();
    }));
}

void ActivityModel::RequestActivityInfosFromServer() {
    int validSeconds = GameConfigManager::Instance().GlobalConfig.ServerActivityDataFetchCD;
    if (CommonUtils::IsLocalConfigValid(activityDataFetchedTime, validSeconds)) return NoNewList();
    wanted = true;
    // Activities start and end by the server's time, some for good, so it must be known first.
    APIManager& api = APIManager::Instance();
    if (api.KnowsServerTime()) return RequestList();
    api.HeartBeat([this] {
        if (!APIManager::Instance().KnowsServerTime()) NoNewList();
    });
}

// The sub-type becomes part of paths, so it may hold only letters and digits.
static std::string SubType(const std::string& sent) {
    auto safe = [](char c) { return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); };
    return std::ranges::all_of(sent, safe) ? sent : "";
}

static ActivityRecord Read(const ResActivity& sent, EActivityType type) {
    return {.ActivityId = sent.activity_id(), .ActivityType = type,
            .StartTime = TimeFromServer(sent.start_time()), .EndTime = TimeFromServer(sent.end_time()),
            .RewardEndTime = TimeFromServer(sent.reward_end_time()),
            .ManualEnd = sent.manual_end(), .SubActivityType = SubType(sent.activity_sub_type()), .Config = sent.config(),
            .ResourcePath = {sent.resource_path().begin(), sent.resource_path().end()}};
}

void ActivityModel::RequestList() {
    asking = true;
    if (!std::exchange(tidied, true)) ActivityFile::DeleteOld(APIManager::Instance().GetServerTime());
    APIManager::Instance().Send(
        *this, SeasonRequest<CGetResActivities>(),
        [this](const SGetResActivities& reply) {
            asking = false;
            std::vector<ActivityRecord> records;
            for (const ResActivity& sent : reply.activities()) {
                std::optional<EActivityType> type = ToActivityType(sent.activity_type());
                if (type) records.push_back(Read(sent, *type));
                else Log::Error("Activity {} has an unknown type: {}", sent.activity_id(), sent.activity_type());
            }
            ParseActivityServerData(records);
            activityDataFetchedTime = std::to_string(Utils::TotalSeconds());
        },
        [this](ErrorCode code, const std::string& text, const SGetResActivities*) {
            Log::Info("No seasons: {} {}", ToString(code), text);
            asking = false;
            NoNewList();
        });
}

// Sort key of a model's seasons, lowest first: the running one, else the one whose rewards can be claimed, else the next to start. Of
// two that run, the one that started first.
static auto SeasonOrder(const ActivityRecord& season) {
    int64_t now = APIManager::Instance().GetServerTime();
    enum Rank { Running, PaysRewards, Later, Over } rank = Running;
    if (season.ManualEnd || now >= std::max(season.EndTime, season.RewardEndTime)) rank = Over;
    else if (now < season.StartTime) rank = Later;
    else if (now >= season.EndTime) rank = PaysRewards;
    return std::pair(static_cast<int>(rank), season.StartTime);
}

void ActivityModel::ParseActivityServerData(const std::vector<ActivityRecord>& records) {
    ClientMgr::Instance().InitFromServer = true;
    OrderedMap<ActivityEntity*, const ActivityRecord*> chosenRecords;
    for (const ActivityRecord& record : records) {
        ActivityRegistry::Get model = ActivityRegistry::Find(record.ActivityType);
        if (!model) continue;   // this game has no such activity
        const ActivityRecord*& chosen = chosenRecords[&model()];
        const ActivityRecord* other = &record;
        if (!chosen || SeasonOrder(record) < SeasonOrder(*chosen)) std::swap(chosen, other);
        if (other && SeasonOrder(*other).first == 0)
            Log::Info("Season {} waits for season {} of the same model", other->ActivityId, chosen->ActivityId);
    }
    for (auto& [model, chosen] : chosenRecords) {
        const ActivityRecord& record = *chosen;
        ActivityCheckData now{record.ActivityId, record.StartTime, record.EndTime, record.RewardEndTime, record.ManualEnd};
        const ActivityCheckData* known = activityCheckDatas.Find(model);
        if (known && *known == now) continue;
        // A record that can't be used doesn't affect the others, and is tried again with the next list.
        bool taken = false;
        Guarded(record.ActivityId.c_str(), [&] { taken = Take(*model, record); });
        if (taken) activityCheckDatas[model] = now;
    }
    CheckActivityResState();
    SceneType scene = SceneFsm::Instance().GetCurrSceneType();
    if (scene == SceneType::Game || scene == SceneType::World) TryPullActivityRes();   // otherwise these scenes do it once they are ready
}

bool ActivityModel::Take(ActivityEntity& model, const ActivityRecord& record) {
    if (!model.InitFromServerData(record)) return false;
    if (!record.ManualEnd) SetResources(record.ActivityId, record.ResourcePath, std::max(record.EndTime, record.RewardEndTime));
    EventDispatcher::Raise(ActivityUpdateEvent{});
    return true;
}

void ActivityModel::TryPullActivityRes() { PullResources(ActivityResType::Activity); }

void ActivityModel::Forget() {
    wanted = false;
    for (auto& [model, known] : activityCheckDatas) {
        model->OnNewSeason();
        known = {};
    }
    activityDataFetchedTime.clear();
}

void ActivityModel::OnNewTables() {
    for (auto& [model, known] : activityCheckDatas) known = {};
}

// ---- Conditions

enum class OpenCondition { LevelPassed = 1, Payer, InstalledFor, InstalledWithin, LevelLocked, HasStarterPack };

// `value`: a level, seconds since the installation, or for Payer 1: has paid, 2: has never paid.
static bool IsConditionMet(OpenCondition condition, int value) {
    const StorageCommon& player = StorageManager::Instance().GetStorage<StorageCommon>();
    auto known = [&] { return (APIManager::Instance().GetServerTime() - static_cast<int64_t>(player.InstalledAt.Get())) / 1000; };
    switch (condition) {
        case OpenCondition::LevelPassed: return CommonUtils::IsOpenAfter(value);
        case OpenCondition::Payer: return value == 1 ? player.RevenueUSDCents > 0 : value != 2 || player.RevenueUSDCents == 0;
        case OpenCondition::InstalledFor: return known() >= value;
        case OpenCondition::InstalledWithin: return known() <= value;
        case OpenCondition::LevelLocked: return !CommonUtils::IsOpenFrom(value);
        case OpenCondition::HasStarterPack:
            return PlayerSave().StarterPackBuyCount > 0 || GameConfigManager::Instance().SpecialOfferConfigs.empty();
        default: return true;
    }
}

bool ActivityModel::CheckOpenType(const std::vector<int>& openType, const std::vector<int>& openTypeParam) {
    for (size_t i = 0; i < std::min(openType.size(), openTypeParam.size()); ++i)
        if (!IsConditionMet(static_cast<OpenCondition>(openType[i]), openTypeParam[i])) return false;
    return true;
}

bool ActivityModel::CheckOpenType(std::string_view openType, std::string_view openTypeParam) {
    return CheckOpenType(CommonUtils::StringToIntList(openType), CommonUtils::StringToIntList(openTypeParam));
}
