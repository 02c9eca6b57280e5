#include "game/world/ClientMgr.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/config/GameConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/config/MapTables.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/FindRow.h"
#include "game/core/TextUtils.h"
#include "game/downloads/VersionManager.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/scenes/UiLoadingController.h"
#include "game/services/ZIRA.h"
#include "game/world/CareerUtils.h"
#include "game/world/KeyModel.h"
#include "game/world/LevelModel.h"
#include "game/world/LevelUtils.h"
#include "game/world/RestaurantModel.h"
#include "game/world/WorldModel.h"
#include "proto/account.pb.h"

static int64_t Now() { return APIManager::Instance().GetServerTime() / 1000; }

// Returns false if there are too few.
static bool PayKeys(int count, const std::string& data1 = {}, const std::string& data2 = {}) {
    return count <= 0 || KeyModel::Instance().CostKey(count, {ItemChangeReason::UnlockRound, data1, data2});
}

// The save may come from a newer version with more restaurants. The tables also list some that aren't open yet: the map shows their sites.
static bool IsRestaurant(int mapId) { return mapId < ClientMgr::MAP_99_ID && WorldConfigManager::Instance().GetWorldMapConfig(mapId); }

ClientMgr::ClientMgr() = default;
ClientMgr::~ClientMgr() = default;

// ---- The place

void ClientMgr::Init() {
    worldModels.clear();
    EnterWorld(std::max(1, LastWorldId()));
    if (worldModels.empty()) EnterWorld(1);
}

void ClientMgr::Clear() { lastWorldId = -1; }

void ClientMgr::SetCurrMapId(int mapId) {
    if (mapId == currMapId) return;
    if (currMapId != MAP_99_ID) lastMapId = currMapId;
    currMapId = mapId;
}

// On map 99, home is the restaurant that the player came from.
int ClientMgr::HomeMapId() const { return currMapId == MAP_99_ID ? lastMapId : currMapId; }

bool ClientMgr::IsInTheWorld() const { return SceneFsm::Instance().GetCurrSceneType() == SceneType::World; }

void ClientMgr::SetGameIds(int inId, int outId) {
    gameInId = inId;
    gameOutId = outId;
}

WorldModel* ClientMgr::GetWorldModel(int worldId) {
    if (worldModels.empty()) return nullptr;
    std::unique_ptr<WorldModel>& model = worldModels[worldId];
    const WorldConfig* config = model ? nullptr : WorldConfigManager::Instance().GetWorldConfig(worldId);
    if (config) model = std::make_unique<WorldModel>(*config);
    return model.get();
}

// Never enters the world of map 99: there the player earns coins for the world they came from.
void ClientMgr::EnterWorld(int worldId) {
    if (worldId == currWorldId && !worldModels.empty()) return;
    if (worldId >= MAP_99_ID || !WorldConfigManager::Instance().GetWorldConfig(worldId)) return Log::Error("There is no world {}", worldId);
    currWorldId = lastWorldId = *UiLoadingController::NextWorldId = *LocalizationManager::World = worldId;
    PlayerSave().LastWorldId = worldId;
    worldModels.clear();
    worldModels[worldId];
    GetWorldModel(worldId);
}

// ---- Progress

int ClientMgr::WorldIdMax() const { return WorldConfigManager::Instance().WorldIdMax(); }

int ClientMgr::LastWorldId() const {
    if (lastWorldId == -1) lastWorldId = PlayerSave().LastWorldId;
    return lastWorldId;
}

int ClientMgr::MaxLevel() const { return PlayerSave().MaxLevel; }

int ClientMgr::MaxRoundId() const { return PlayerSave().MaxUnlockRoundId; }

int ClientMgr::LastFightLevelId() const {
    if (PlayerSave().LastLevel == 0) PlayerSave().LastLevel = CommonUtils::GetLevelId(1, 1);
    return PlayerSave().LastLevel;
}

void ClientMgr::SetLastFightLevelId(int levelId) {
    int mapId = CommonUtils::GetMapIdByLevelId(levelId);
    if (mapId < MAP_99_ID && GameConfigManager::Instance().GetMapconfig(mapId)) PlayerSave().LastLevel = levelId;
}

int ClientMgr::GetCurrLevelIdByMapId(int mapId) const {
    if (int passed = GetHighestWonLevel(mapId)) return passed + 1;
    if (mapId != MAP_99_ID) return CommonUtils::GetLevelId(mapId, 1);
    int kitchen = PlayerSave().Map99ConfigId;
    if (!IsRestaurant(kitchen)) kitchen = 1;         // none was chosen yet, or the save is broken
    return CommonUtils::GetLevelId(kitchen * 100 + MAP_99_ID, 1);
}

int ClientMgr::GetHighestWonLevel(int mapId) const {
    int highest = 0;
    const StorageCookUpgradeData* map = PlayerSave().UpgradeData.MapUpgradeData.Find(std::to_string(mapId));
    if (!map) return 0;
    for (auto& [level, result] : map->LevelResults) {
        int id = ParseNumber<int>(level).value_or(0);
        if (result->Success && CommonUtils::GetMapIdByLevelId(id) == mapId) highest = std::max(highest, id);   // a broken save may hold others
    }
    return highest;
}

int ClientMgr::GetCurWorldMaxUnlockMap(int worldId) const {
    const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(worldId);
    if (!world || world->MapConfigs.empty()) return -1;
    auto last = std::find_if(world->MapConfigs.rbegin(), world->MapConfigs.rend(), [this](auto& map) { return IsUnlock(map.MapId); });
    return last == world->MapConfigs.rend() ? world->MapConfigs[0].MapId : last->MapId;
}

bool ClientMgr::IsUnlock(int mapId) const { return mapId == 1 || PlayerSave().UpgradeData.MapUnlockOrder.Contains(mapId); }

const RestaurantModel* ClientMgr::RestaurantToOpen() {
    const WorldModel* world = GetWorldModel();
    int last = 1;
    for (int opened : PlayerSave().UpgradeData.MapUnlockOrder)
        if (world && world->GetRestaurantModelById(opened)) last = std::max(last, opened);   // a broken save may hold others
    const RestaurantModel* next = world ? world->GetRestaurantModelById(last + 1) : nullptr;
    return next && next->mMapConfig->OpenOrClosed && next->NeedKeyCount > 0 && KeyModel::Instance().KeyCount() >= next->NeedKeyCount ? next : nullptr;
}

// A player who opens a restaurant and quits is back in the old one next time. Its levels never end, so the new one has to be pointed out.
bool ClientMgr::HasNewRestaurant() {
    int newest = GetCurWorldMaxUnlockMap(WorldIdMax());
    return RestaurantToOpen() || (newest > currMapId && GetHighestWonLevel(newest) == 0);
}

StorageCookUpgradeData& ClientMgr::GetStorageCookUpgradeData(int mapId) {
    return PlayerSave().UpgradeData.MapUpgradeData.GetOrAdd(std::to_string(mapId));
}

// ---- Steps forward

void ClientMgr::RaiseMaxLevel(int levelId) { PlayerSave().MaxLevel = std::max(MaxLevel(), levelId); }

void ClientMgr::FinishLevel(int levelId, std::function<void()> done) {
    CommonUtils::LevelPassed(levelId);
    if (!IsMap99) RaiseMaxLevel(levelId);
    ReportInvited();
    bool again = CommonUtils::IsReunlockLevel(levelId);      // then another level is offered again in its place
    if (WorldModel* world = GetWorldModel(); world && (again || CommonUtils::GetSubLevelFromLevelId(levelId) == 3)) {
        auto starred = [](auto& level) { return level->LevelState == LevelState::StarFull || level->LevelState == LevelState::Reunlock; };
        if (std::ranges::count_if(world->Levels, starred) > 3) world->CreateReunlockLevel(levelId);
    }
    if (done) done();
    else ShowProgress();
}

// Tells the server that this player, whom somebody has invited, has come far enough. The invitation's code may become known late, so
// this is tried after each won level until the server has confirmed it.
void ClientMgr::ReportInvited() {
    const std::string& code = StorageManager::Instance().GetStorage<StorageCommon>().InviteCode;
    if (PlayerSave().IsSentBeInvited || code.empty() || !CommonUtils::IsOpenAfter(GameConfigManager::Instance().GlobalConfig.InviteRewardLevel)) return;
    using namespace Tessaly::Network::API::Protocol;
    CInviteFinished request;
    request.set_invite_code(code);
    APIManager::Instance().Send(
        *this, request, [](const SInviteFinished&) { PlayerSave().IsSentBeInvited = true; },
        [](ErrorCode error, const std::string& text, const SInviteFinished*) {
            Log::Info("CInviteFinished sent failed ! {} {}", ToString(error), text);
        });
}

void ClientMgr::Unlock(int mapId) {
    if (!PlayerSave().UpgradeData.MapUnlockOrder.Contains(mapId)) PlayerSave().UpgradeData.MapUnlockOrder.Add(mapId);
}

void ClientMgr::ShowProgress() {
    if (WorldModel* world = GetWorldModel()) world->UpdateFromStorage();
    Progressed();
}

bool ClientMgr::UnlockRoundByLevelId(int levelId, int keyCount, bool checkNewRestaurant) {
    int roundId = CommonUtils::GetRoundIdByLevelId(levelId);
    if (roundId <= MaxRoundId() || !PayKeys(keyCount, std::to_string(roundId), std::to_string(levelId))) return false;
    PlayerSave().MaxUnlockRoundId = roundId;
    if (checkNewRestaurant) CheckNewRestaurant(roundId);
    StorageManager::Instance().SaveToLocal();
    ShowProgress();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventUnlockRound, std::to_string(roundId));
    return true;
}

void ClientMgr::CheckNewRestaurant(int roundId) {
    const auto& rounds = GameConfigManager::Instance().RoundConfigs;
    const RoundConfig* round = FindRow(rounds, roundId, &RoundConfig::Id);
    if (!round) return;
    int mapId = round->MapId;
    Unlock(mapId);
    if (FindRow(rounds, mapId, &RoundConfig::MapId) != round) return;   // not the first round: the restaurant was open already
    FoundRestaurant(mapId);
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventUnlockMap, std::to_string(mapId));
}

bool ClientMgr::UnlockRestaurant(int mapId) {
    WorldModel* world = GetWorldModel();
    const RestaurantModel* restaurant = world ? world->GetRestaurantModelById(mapId) : nullptr;
    if (!restaurant || IsUnlock(mapId) || !PayKeys(restaurant->NeedKeyCount)) return false;
    Unlock(mapId);
    StorageManager::Instance().SaveToLocal();
    ShowProgress();
    return true;
}

bool ClientMgr::UnlockNewWorld(int worldId) {
    Fare fare = WorldModel::FareTo(worldId);
    if (worldId <= WorldIdMax() || !fare.CanPay() || !PayKeys(fare.price)) return false;
    DebugUnlockWorld(worldId);
    StorageManager::Instance().SaveToLocal();
    return true;
}

// ---- To other places

void ClientMgr::BeforeEnterWorld(EnterWorldParm parm) {
    if (parm.WorldId == -1) parm.WorldId = currWorldId;
    *UiLoadingController::NextWorldId = parm.WorldId;
    SceneFsm::Instance().ChangeScene(parm);
}

void ClientMgr::EnterGameScene(int worldId, int levelId, std::function<void(LevelCollection&)> entered) {
    EnterWorld(worldId);
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = levelId, .Callback = std::move(entered)});
}

void ClientMgr::EnterCurGameScene(std::function<void(LevelCollection&)> entered) {
    int last = CommonUtils::GetMapIdByLevelId(LastFightLevelId());
    // A save from a newer version may name a restaurant that this one lacks.
    if (!IsRestaurant(last)) last = std::max(1, GetCurWorldMaxUnlockMap(WorldIdMax()));
    EnterGameScene(CommonUtils::GetWorldIdByMapId(last), GetCurrLevelIdByMapId(last), std::move(entered));
}

void ClientMgr::EnterMap99GameScene() {
    TryRefreshMap99(Random::Instance().Between(1, 99'999));   // any number: the kitchen is drawn at random
    EnterGameScene(currWorldId, GetCurrLevelIdByMapId(MAP_99_ID));
}

// ---- Map 99

bool ClientMgr::IsFinishMap99() const { return CommonUtils::GetLevelIndex(GetCurrLevelIdByMapId(MAP_99_ID)) > MAP_99_MAX_LEVEL; }

// The period may have started while the clock was ahead. Then it starts now, or it would last until that time has come.
int64_t ClientMgr::GetMap99CD() const {
    if (APIManager::Instance().KnowsServerTime() && PlayerSave().Map99BeginTime > Now()) PlayerSave().Map99BeginTime = Now();
    return std::clamp<int64_t>(PlayerSave().Map99BeginTime, 0, Now()) + GameConfigManager::Instance().GlobalConfig.Map99CD * int64_t{60} - Now();
}

void ClientMgr::TryRefreshMap99(int seed) {
    if (GetMap99CD() >= 0 && IsRestaurant(PlayerSave().Map99ConfigId)) return;
    PlayerSave().UpgradeData.MapUpgradeData.Remove(std::to_string(MAP_99_ID));
    PlayerSave().Map99BeginTime = Now();
    // The newest restaurant is included once the player has won enough levels there.
    int newest = GetCurWorldMaxUnlockMap(WorldIdMax());
    if (CommonUtils::GetLevelIndex(GetCurrLevelIdByMapId(newest)) < GameConfigManager::Instance().GlobalConfig.Map99NewMapUnlock) --newest;
    PlayerSave().Map99ConfigId = (seed - 1) % std::max(newest, 1) + 1;
    PlayerSave().Map99Opened = false;
}

// ---- Restaurants are downloaded while the player looks at the map

void ClientMgr::Started() { Run(UpdateDownloadRestaurantRes()); }

Routine ClientMgr::UpdateDownloadRestaurantRes() {
    while (true) {
        DownloadNextRestaurant();
        co_await Seconds(1);
    }
}

// Downloads the restaurant of the highest won level, and the next one. After a failure it pauses, longer each time, up to ten minutes.
void ClientMgr::DownloadNextRestaurant() {
    if (VersionManager::Instance().ToldOfFullDisk) return;   // the player knows that the disk is full, and hasn't asked for this
    if (Device::Instance().network != NetworkKind::Local || VersionManager::Instance().ProtectMode) return;
    if (SceneFsm::Instance().GetCurrSceneType() != SceneType::World) return;
    int mapId = CommonUtils::GetMapIdByLevelId(MaxLevel());
    if (mapId < 1) return;
    double now = Clock::Instance().RealTime();
    for (auto& [worldId, world] : worldModels) {
        if (!world) continue;
        for (const std::shared_ptr<RestaurantModel>& restaurant : world->Restaurants) {
            int id = restaurant->StaticData->MapId;
            if ((id != mapId && id != mapId + 1) || !restaurant->mMapConfig || !restaurant->mMapConfig->OpenOrClosed) continue;
            if (restaurant->RestauResState != RestaurantResourceState::NeedDownload || now < retryPauses[id].until) continue;
            std::function<void(bool)> done = [this, id](bool success) {
                if (SceneFsm::Instance().GetCurrSceneType() != SceneType::World) return;   // cancelled, because the player has left the map
                RetryPause& retry = retryPauses[id];
                retry.pause = success ? 0 : std::clamp(retry.pause * 2, 10.0f, 600.0f);
                retry.until = Clock::Instance().RealTime() + retry.pause;
            };
            restaurant->DownloadRes(nullptr, done);
            return;
        }
    }
}

// ---- Cheats

void ClientMgr::DebugFinishLevel(int levelId) {
    CommonUtils::LevelPassed(levelId);
    RaiseMaxLevel(levelId);
}

void ClientMgr::DebugUnlockLevel(int levelId) {
    for (const MapConfig& map : GameConfigManager::Instance().MapConfigs)
        if (map.Id <= CommonUtils::GetMapIdByLevelId(levelId)) Unlock(map.Id);
    if (WorldModel* world = GetWorldModel())
        for (const std::shared_ptr<LevelModel>& level : world->Levels)
            for (const auto& each : level->SubLevels)
                if (each->LevelId <= levelId) DebugFinishLevel(each->LevelId);
    ShowProgress();
}

// Not only a cheat: UnlockNewWorld calls it after the payment.
void ClientMgr::DebugUnlockWorld(int worldId) {
    PlayerSave().MaxWorld = std::max(WorldIdMax(), worldId);
    const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(worldId);
    if (world && !world->MapConfigs.empty()) Unlock(world->MapConfigs[0].MapId);
    // The journey has paid for the world's first round, whose levels its map shows.
    PlayerSave().MaxUnlockRoundId = std::max(MaxRoundId(), CommonUtils::GetFirstRoundIdInWorld(worldId));
}
