// Steps in the kitchen, on the world map and in its windows that nothing takes now.
#pragma once

#include "engine/core/Routine.h"

class DeskController;
class LevelCollection;
class Node;
class WorldModel;
class WorldPartController;
class WorldScrollMapController;

namespace SceneSteps {

// Puts the entrances right outside the kitchen, as wide as that is now. Returns its width to that between them, as they were.
float AdjustEntrance(DeskController& desk);
bool CheckIfCanUseBoostWhenFailed(const LevelCollection& level);                // the boost that helps against how it ended
bool IsMax(int upgradeId, int mapId);                                           // an upgrade is at its highest level

int GetNextLevelByLevelId(const WorldModel& world, int levelId, int& roundId);  // -1 = none; the round is that of the given one
void StartGuideFoodTag(Node& shop);                                             // tells once in the upgrades what better food is good for
void OnBtnUpgradeShop(const WorldPartController& part);
void OnBtnShare(int mapId);                                                     // shows friends that this restaurant was opened
Routine ScrollToEndAndBack(WorldScrollMapController& map, float seconds);       // so long for each way; the map runs it

}  // namespace SceneSteps
