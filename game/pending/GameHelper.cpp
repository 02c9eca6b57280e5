/*
 * Gives fixed answers on areas, boosts and guide state: no boost is in stock, unlocked or usable,
 * and nothing saved can be read back.
 */
#include "game/level/voziver/GameHelper.h"

namespace GameHelper {

int GetAreaLevel(const LevelCollection&, int) { return 0; }

int GetComboReward(const LevelCollection&, int) { return 0; }

int GetBoostCount(BoostTypeEnum) { return 0; }

bool UseBoost(BoostTypeEnum) { return false; }

int GetBoostPriceInGame(const LevelCollection&, BoostTypeEnum) { return 0; }

bool CheckIsBoostUnlock(const LevelCollection&, BoostTypeEnum) { return false; }

bool GetBoostsGuideGiveState(BoostTypeEnum) { return false; }

bool GetGameGuideState(int) { return false; }

// Stores nothing, so GetGameGuideState still answers false after true was saved.
void SaveGameGuide(int, bool) {}

// Not counted: GetLevelEnterTime stays 0 however often this is called.
void AddLevelEnterTime(int) {}

int GetLevelEnterTime(int) { return 0; }

}  // namespace GameHelper
