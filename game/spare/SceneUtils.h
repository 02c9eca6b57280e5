// Functions for the kitchen, the world map and its windows that nothing calls at present.
#pragma once

#include "engine/core/Routine.h"

class DeskController;
class LevelCollection;
class Node;
class WorldModel;
class WorldPartController;
class WorldScrollMapController;

namespace SceneUtils {

// Moves the two entrances to just outside the kitchen's present width. Returns that width divided by the old distance between them.
float AdjustEntrance(DeskController& desk);
bool CheckIfCanUseBoostWhenFailed(const LevelCollection& level);                // the boost that helps against this defeat is unlocked
bool IsMax(int upgradeId, int mapId);                                           // an upgrade is at its highest level

int GetNextLevelByLevelId(const WorldModel& world, int levelId, int& roundId);  // -1 = none; `roundId` is that of the given level
void StartGuideFoodTag(Node& shop);                                             // explains once in the upgrade shop what better food is for
void OnBtnUpgradeShop(const WorldPartController& part);
void OnBtnShare(int mapId);                                                     // tells friends that the player has opened this restaurant
Routine ScrollToEndAndBack(WorldScrollMapController& map, float seconds);       // `seconds` for each way; to be run on the map

}  // namespace SceneUtils
