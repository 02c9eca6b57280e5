// Ids of levels, and which of them the player has reached.
#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct CopyConfig;
struct RoundConfig;
struct UpgradeConfig;

struct UpgradeLevelSum {
    int food = 0, cooker = 0;
};

namespace CommonUtils {

// -- A level's id is its restaurant's times 1000 plus its index, which begins at 1: 2014. On map 99 the restaurant is the one
// whose kitchen it borrows, times 100, plus 99: 299003. A restaurant's number may come from a broken save, so it can be anything.
inline int GetLevelId(int mapId, int index) { return static_cast<int>(std::clamp<int64_t>(int64_t{mapId} * 1000 + index, 0, INT32_MAX)); }
inline int GetMapIdByLevelId(int levelId) { return levelId / 1000 - levelId / 100000 * 100; }                       // 2, 99
inline int GetConfigMapIdByLevelId(int levelId) { return levelId < 101000 ? levelId / 1000 : levelId / 100000; }    // 2, 2
inline int GetLevelIndex(int levelId) { return levelId % 1000; }
inline int GetSubLevelFromLevelId(int levelId) { return levelId % 10; }

// -- What they belong to; 0 or null = nothing. A restaurant's name is Text(GameConfigManager::Instance().GetMapconfig(mapId)->MapName).
int GetWorldIdByMapId(int mapId);
inline int GetWorldIdByLevelId(int levelId) { return GetWorldIdByMapId(GetMapIdByLevelId(levelId)); }
int GetWorldIdByRoundId(int roundId);
int GetRoundIdByLevelId(int levelId);
const RoundConfig* GetRoundConfig(int roundId);
int GetFirstLevelIdInRound(int roundId);
int GetFirstRoundIdInWorld(int worldId);
int GetLastLevel(int levelId);                              // the one before it, even in the previous round
std::shared_ptr<const CopyConfig> GetLevelCfgByLevelId(int levelId);
std::string GetDisplayIDByLevelId(int levelId);             // the number that players see
int GetMaxKeyNumInTheWorld(int worldId);
int GetBeforeWorldMaxKeyNum(int worldId);                   // in all worlds before it

// -- How far the player is
void LevelPassed(int levelId);                              // writes a won level into the save
bool IsPassedLevel(int levelId);
bool IsLevelUnlocked(int levelId);
int GetUnlockedLevel();                                     // the highest that the player may play
int GetRecommendedNextLevel();                              // in the current world; -1 = none
bool IsReunlockLevel(int levelId);                          // won with all stars, and offered once more
int GetFirstReunlockLevel(int worldId);                     // -1 = none
int GetNearestReunlockLevel(int worldId, int levelId);      // -1 = none
bool HasClaimedWorldProgressReward(int worldId, int star);
void ClaimWorldProgressReward(int worldId, int star);

// -- Upgrades. Items are ids.
UpgradeLevelSum GetUpgradeTotalLevelInMap(int mapId);
int GetUnlockLevelId(const UpgradeConfig& config, int mapId);       // the level from which the shop has it
int GetUnlockLevelIdByFoodId(int foodId, int mapId);

void RecalculateFragmentCount();                            // shows developers how many pieces of keys there should be

}  // namespace CommonUtils
