// Levels: starting and ending them.
#include "game/config/GameConfigManager.h"
#include "game/config/ItemTables.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/MapTables.h"
#include "game/core/DebugFlags.h"
#include "game/core/TextUtils.h"
#include "game/debug/DebugMenu.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/GameEvents.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/level/windows/GameUIController.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageMaps.h"
#include "game/scenes/SceneFsm.h"
#include "game/scenes/SceneParms.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

using DebugMenu::Close, DebugMenu::Tell;

// ---- Starting a level

// "31": boosts 1 and 3.
static std::vector<BoostTypeEnum> BoostsIn(const std::string& digits) {
    std::vector<BoostTypeEnum> boosts;
    for (char digit : {'1', '2', '3'})
        if (digits.find(digit) != digits.npos) boosts.push_back(static_cast<BoostTypeEnum>(digit - '0'));
    return boosts;
}

// Gives the keys of all levels up to the highest one, less those that the open restaurants have cost.
static void GrantKeys() {
    ClientMgr& client = ClientMgr::Instance();
    int highest = client.MaxLevel(), last = CommonUtils::GetMapIdByLevelId(highest), won = 0, spent = 0;
    for (const MapConfig& map : GameConfigManager::Instance().MapConfigs) {
        if (map.Id < last) won += map.LevelCount;
        if (client.IsUnlock(map.Id + 1)) spent += map.LevelCount;
    }
    if (MapConfigManager::Set tables = MapConfigManager::Instance().GetMapConfigSet(last))
        for (const CopyConfig& level : tables->CopyConfigs)
            if (level.LevelId <= highest) won += level.UnlockFragment;
    StorageCook& save = PlayerSave();
    save.TotalFragmentCount = std::max<int>(save.TotalFragmentCount, won);
    save.FragmentCount = std::max<int>(save.FragmentCount, won - spent);
}

static void WinUpTo(int level) {
    ClientMgr& client = ClientMgr::Instance();
    client.DebugFinishLevel(level);
    GrantKeys();
    if (WorldController* map = WorldController::Instance()) map->Refresh();
    Close();
}

static void Play(const std::string& level, const std::string& boosts) {
    int id = CommonUtils::StringToInt(level), world = CommonUtils::GetWorldIdByLevelId(id);
    if (!CommonUtils::GetLevelCfgByLevelId(id) || world < 1) return Tell("There is no such level, or its restaurant is not here");
    ClientMgr& client = ClientMgr::Instance();
    if (world == ClientMgr::MAP_99_ID) world = client.CurrWorldId();
    Close();
    client.DebugUnlockLevel(id - 1);
    GameStaticMemberManager::Instance().SecondChanceBoostTime = 0;
    client.DebugUnlockWorld(world);
    GrantKeys();
    client.EnterWorld(world);
    std::vector<BoostTypeEnum> chosen = BoostsIn(boosts);
    auto begin = [chosen](LevelCollection& entered) {
        if (!chosen.empty()) EnterGamePreController::Begin(entered, chosen, "0");   // not by the level's window: it would ask for boosts
    };
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = id, .Callback = begin});
}

// All machines of "restaurant", or the one in "restaurant/machine".
static void Upgrade(const std::string& level, const std::string& which) {
    std::vector<std::string_view> parts = Split(which, '/');
    int map = CommonUtils::StringToInt(parts.front());
    int id = parts.size() == 2 ? CommonUtils::StringToInt(parts[1]) : 0;
    int to = CommonUtils::StringToInt(level);
    std::shared_ptr<const MapConfigSet> tables = MapConfigManager::Instance().TryGetMapConfigSet(map);
    if (!tables || to < 0) return Tell("There is no such restaurant here");
    int set = 0;
    auto& levels = PlayerSave().UpgradeData.MapUpgradeData.GetOrAdd(std::to_string(map)).UpgradeLevels;
    for (const UpgradeConfig& row : tables->UpgradeConfigs)
        if ((id == 0 || row.Id == id) && row.Level == to && ++set) levels.Set(std::to_string(row.Id), to);
    Tell(fmt::format("{} machines have this level", set));
}

// An empty field changes nothing.
static void SetRobotDelays(const std::string& action, const std::string& think) {
    DebugFlags& flags = DebugFlags::Current();
    for (auto [text, delay] : {std::pair(&action, &flags.ActionDelay), {&think, &flags.ThinkDelay}}) {
        std::optional<float> seconds = text->empty() ? *delay : ParseNumber<float>(*text);
        if (!seconds) return Tell("Fill in: seconds, seconds");
        *delay = *seconds;
    }
    Tell(fmt::format("The next automatic player taps every {} s and thinks every {} s", flags.ActionDelay, flags.ThinkDelay));
}

static const DebugArea levels("Levels", {
    {"Play a level", "level, boosts 123", Play},
    {"Win a restaurant up to", "level", WinUpTo},
    {"Go to the map", [] { Close(); ClientMgr::Instance().BeforeEnterWorld({}); }},
    {"Set the level of machines", "level, restaurant/machine", Upgrade},
    {"Change the holiday kitchen", "which", [](int which) { PlayerSave().Map99BeginTime = 0; ClientMgr::Instance().TryRefreshMap99(which); Close(); }},
    {"Reset second chances", [] { PlayerSave().ReviveData.Clear(); Tell("OK"); }},
    {"Guests order only", "foods 1001,1002", [](const std::string& foods, const std::string&) {
         GameStaticMemberManager::Instance().DebugFoodId = foods;
         Tell(foods.empty() ? "They order what they like" : "OK");
     }},
    {"The automatic player's delays", "between taps, thoughts", SetRobotDelays},
});

// ---- In a running level

static LevelCollection* Level() {
    auto* hud = UIManager::Instance().GetUIWindow<GameUIController>("Common/GameUI");
    LevelCollection* level = hud ? hud->LevelCollection : nullptr;
    bool runs = level && level->SceneFsmGame && level->SceneFsmGame->IsStart() && !level->SceneFsmGame->IsGameEnd();
    if (!runs) Tell("No level is running");
    return runs ? level : nullptr;
}
static void End(bool won) {
    LevelCollection* level = Level();
    if (!level) return;
    Close();
    if (won) level->LevelResult->DebugForceSuccess();
    GameEventDispatcher::Dispatch(GameEndEvent{});
}
static void Speed(float by) {
    LevelCollection* level = Level();
    if (!level) return;
    level->SceneFsmGame->SetSpeedRatio(std::min(by, 100.0f));
    Close();
}
static float SpeedNow() {
    auto* hud = UIManager::Instance().GetUIWindow<GameUIController>("Common/GameUI");
    return hud ? hud->LevelCollection->SceneFsmGame->GetSpeedRatio() : 1;
}

static const DebugArea running("A running level", {
    {"Win it", [] { End(true); }},
    {"End it as it stands", [] { End(false); }},
    {"Speed", "times, 0.5", [](const std::string& times, const std::string&) {
         float by = ParseNumber<float>(times).value_or(0);
         if (by > 0) Speed(by);
         else Tell("Fill in: times, 0.5");
     }},
    {"Faster", [] { Speed(SpeedNow() + 1); }},
    {"Slower", [] { Speed(SpeedNow() > 1 ? SpeedNow() - 1 : SpeedNow()); }},
    {"3 times", [] { Speed(3); }},
    {"5 times", [] { Speed(5); }},
    {"10 times", [] { Speed(10); }},
    {"Normal speed", [] { Speed(1); }},
});
