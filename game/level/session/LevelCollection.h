// Everything about the level that is being prepared or played. Nearly every class in a level refers to it.
#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/core/Ref.h"
#include "engine/core/Signal.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

class ActivityRestaurant;
class ComboManager;
class CustomerManager;
class DeskController;
class GameUIController;
class LevelResult;
class MapRootController;
class SceneFsmGame;
enum class BoostTypeEnum;
enum class EActivityType;
struct BoostConfig;
struct ComboConfig;
struct CopyConfig;
struct CustomerTypeConfig;
struct MapConfigSet;
struct NPCAttrConfig;
struct TimelineConfig;
struct WorldConfig;
struct WorldMapConfig;

class LevelCollection {
public:
    // Loads what the level needs, and then calls `done`. CopyConfig is null if loading failed.
    void PrepareInit(int levelId, int activityLevelId, EActivityType activityType, std::function<void()> done);
    void Switch(int levelId);                                        // another level of the same restaurant
    void ResetByGame(std::vector<BoostTypeEnum> boosts);             // restarts the same level, with a new result
    void ReloadUpgrades();                                           // something better was delivered: reads the upgrade levels again
    int GetCurrentActivityCount(EActivityType activity) const;       // that event's items collected in this try

    // -- Which level. Map 99 borrows another restaurant's kitchen: `GameIn` names are about the kitchen, the others about what is shown.
    int LevelId = 0, ActivityLevelId = 0;
    EActivityType ActivityType{};                                    // the event that the level belongs to
    bool IsOrdinary() const { return ActivityType == EActivityType{}; }   // belongs to no event; only these levels advance the player
    int Number() const { return IsOrdinary() ? LevelId : ActivityLevelId; }   // by which analytics and the events' tables know it
    int MapId = 0, WorldId = 0, GameInWorldId = 0;                   // MapId is the kitchen's
    bool IsMap99 = false;
    int CurrentUnlockLevelId = 0, MaxLevelId = 0;                    // the player's progress; in an event, the current level

    // -- Its tables
    std::shared_ptr<const ::MapConfigSet> MapConfigSet;
    std::shared_ptr<const ::CopyConfig> CopyConfig;
    std::shared_ptr<const ::TimelineConfig> TimelineConfig;          // who comes, and when
    const ::WorldConfig *WorldConfig = nullptr, *GameInWorldConfig = nullptr;
    const ::WorldMapConfig *WorldMapConfig = nullptr, *GameInWorldMapConfig = nullptr;
    const std::vector<CustomerTypeConfig>* CustomerTypeConfigs = nullptr;
    const std::vector<ComboConfig>* ComboConfigs = nullptr;
    const std::vector<BoostConfig>* BoostConfigs = nullptr;
    OrderedMap<std::string, const NPCAttrConfig*> NPCAttrConfigs;    // by figure

    // -- What the player brings along
    std::vector<BoostTypeEnum> BoostIds;                             // chosen for this try, and the free ones
    std::map<int, int> FoodLevels, AreaLevels;                       // upgrade levels by food and by area
    std::string mHelperID = "-1";                                    // "-1": nobody, "0": the house's own helper, else a guild member

    // -- Parts of the scene; null before and after it
    Ref<MapRootController> MapRoot;
    Ref<DeskController> DeskCtr;
    Ref<GameUIController> GameUICtr;                                 // the HUD, only while a level runs
    std::shared_ptr<CustomerManager> CustomerMgr;
    std::shared_ptr<ComboManager> ComboMgr;
    ::SceneFsmGame* SceneFsmGame = nullptr;

    // -- How the level is going
    std::shared_ptr<::LevelResult> LevelResult;
    std::map<std::string, std::map<int, int>> ShapeShiftingCustomers;    // by event, then CustomerIndex: who comes disguised; 1 = has come

private:
    const ActivityRestaurant* Restaurant() const;                    // that of the level's event; null: one of the world
    void Init();
    void PrepareActivity();
    void GenerateManualConfig();
    std::shared_ptr<const ::CopyConfig> GetLevelConfig(int levelId) const;
    std::shared_ptr<const ::TimelineConfig> GetTimelineConfig(const ::CopyConfig& level) const;
    int LastLevelWithGuests() const;

    Subscription loading;
};
