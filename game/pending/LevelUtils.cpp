/*
 * Answers level and map lookups with mostly fixed values: every positive map id belongs to world
 * 1, no level has a config, and no cooker can be levelled up.
 */
#include "game/world/LevelUtils.h"

namespace CommonUtils {

// Map 99 gives 1; map 0 or a negative id gives 0.
int GetWorldIdByMapId(int mapId) { return mapId > 0 ? 1 : 0; }

int GetRoundIdByLevelId(int) { return 0; }

const CopyConfig* GetLevelCfgByLevelId(int) { return nullptr; }

// Shows the number from GetLevelIndex, not the level id itself.
std::string GetDisplayIDByLevelId(int levelId) { return std::to_string(GetLevelIndex(levelId)); }

int GetMaxKeyNumInTheWorld(int) { return 0; }

int GetBeforeWorldMaxKeyNum(int) { return 0; }

// Both reunlock lookups answer -1, not the 0 that other id lookups here give, so a test against 0
// does not cover them.
int GetFirstReunlockLevel(int) { return -1; }

int GetNearestReunlockLevel(int, int) { return -1; }

UpgradeLevelSum GetUpgradeTotalLevelInMap(int) { return {}; }

int GetUnlockLevelId(const UpgradeConfig&, int) { return 0; }

std::vector<int> GetCanLevelUpCookers(int, int) { return {}; }

int GetRecommendCookerId(int) { return 0; }

}  // namespace CommonUtils
