// Everything about the level that is being prepared or played; nearly all that takes part in it holds one.
#pragma once

#include "engine/core/Ref.h"
#include "engine/core/Signal.h"
#include "engine/data/OrderedMap.h"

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
class MainUIController;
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
    // Loads what the level needs, and then calls `done`. CopyConfig is none when that could not be had.
    void PrepareInit(int levelId, int activityLevelId, EActivityType activityType, std::function<void()> done);
    void Switch(int levelId);                                        // another level of the same restaurant
    void ResetByGame(std::vector<BoostTypeEnum> boosts);             // the same level anew, with a fresh result
    void Upgrade();                                                  // something was improved meanwhile
    int GetCurrentActivityCount(EActivityType activity) const;       // its things that were collected in this try

    // -- Which level. On map 99 the kitchen is another restaurant's: `GameIn` is the kitchen, the others are what is shown.
    int LevelId = 0, ActivityLevelId = 0;
    EActivityType ActivityType{};                                    // the event that it belongs to
    bool IsOrdinary() const { return ActivityType == EActivityType{}; }   // to none; only these change how far the player is
    int MapId = 0, WorldId = 0, GameInWorldId = 0;                   // MapId is the kitchen's
    bool IsMap99 = false;
    int CurrentUnlockLevelId = 0, MaxLevelId = 0;                    // how far the player is; in an event's level: that one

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
    std::vector<BoostTypeEnum> BoostIds;                             // chosen for this try
    std::map<int, int> FoodLevels, AreaLevels;                       // upgrade levels by food and by area
    std::string mHelperID = "-1";                                    // who helps: nobody; "0" is the house's own helper

    // -- What stands in the scene; none before and after
    Ref<MapRootController> MapRoot;
    Ref<DeskController> DeskCtr;
    Ref<MainUIController> MainUICtr;                                 // the lobby
    Ref<GameUIController> GameUICtr;                                 // the HUD, only while a level runs
    std::shared_ptr<CustomerManager> CustomerMgr;
    std::shared_ptr<ComboManager> ComboMgr;
    ::SceneFsmGame* SceneFsmGame = nullptr;

    // -- How it goes
    std::shared_ptr<::LevelResult> LevelResult;
    std::map<std::string, std::map<int, int>> ShapeShiftingCustomers;    // by activity: the guests who bring them, by index

private:
    const ActivityRestaurant* Restaurant() const;                    // its event's own; null: one of the world
    void Init();
    void PrepareActivity();
    void GenerateManualConfig();
    int GetUpgradeLevel(int upgradeId) const;
    std::shared_ptr<const ::CopyConfig> GetLevelConfig(int levelId) const;
    std::shared_ptr<const ::TimelineConfig> GetTimelineConfig(const ::CopyConfig& level) const;
    int LastLevelWithGuests() const;

    Subscription loading;
};
