// Where levels and activities meet: levels that belong to one, and things that others collect in ordinary levels.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class Customer;
class LevelCollection;
class LevelResult;
enum class EActivityType;
struct CopyConfig;
struct MapConfigSet;
struct TimelineConfig;

namespace ActivityUtils {

// -- An activity's own levels. None or false: the level is as its restaurant's tables say.
bool IsUseActivityTimeline(EActivityType type);
bool IsGenerateManualConfigFromStorage(EActivityType type);   // upgrades are the player's own
std::optional<int> GetUpgradeLevel(int upgradeId, EActivityType type, int activityLevelId);
std::shared_ptr<const TimelineConfig> GetTimelineConfig(EActivityType type, int activityLevelId);
std::shared_ptr<const CopyConfig> GetLevelConfig(EActivityType type, int levelId, int activityLevelId, const MapConfigSet& map);
bool InitMapIdAndMapConfig(LevelCollection& level);
bool InitWorldIdAndWorldConfig(LevelCollection& level);
std::vector<std::string> AllRes(int mapId);                   // the bundles of an activity's own restaurant

// -- Their own windows. True when one has opened, so that the common one doesn't.
bool OnGameEnd(LevelCollection& level);
bool OnGameFail(LevelCollection& level);
bool OnClickPause(LevelCollection& level);
bool OnClickExit(LevelCollection& level);
bool OnClickCloseInMoreguest(LevelCollection& level);

// -- What is collected in a level
void PrepareActivity(LevelCollection& level);
void OnOrderFinished(LevelResult& result, Customer& customer);
void SaveResult(LevelCollection& level);
std::string GetAvailableActivityType();                       // the name of the one that is open; empty = none
bool IsActivityAvailableInGameState(EActivityType type);

// -- Guests in disguise. A figure's name may have the activity's in it.
void OnInitAvatarAndOrder(const std::string& avatar);
// Calls `prepare` for the figures that this level's events bring: its name, how many, and where its template lies.
void PreloadAvatarClone(std::function<void(const std::string&, int, const std::string&)> prepare);
std::string GetAvatarSkin(const std::string& avatar);         // empty = as it is
std::string GetOriginalAvatarName(const std::string& avatar);

}  // namespace ActivityUtils
