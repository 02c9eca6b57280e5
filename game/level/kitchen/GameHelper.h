// What levels ask about the player: upgrades, boosts, finished guides and earlier tries.
#pragma once

class LevelCollection;
enum class BoostTypeEnum;

namespace GameHelper {

int GetAreaLevel(const LevelCollection& level, int areaId);      // its upgrade level; -1 = locked
int GetComboReward(const LevelCollection& level, int count);     // coins

int GetBoostCount(BoostTypeEnum boost);
bool UseBoost(BoostTypeEnum boost);                              // false when there is none
int GetBoostPriceInGame(const LevelCollection& level, BoostTypeEnum boost);   // diamonds for one
bool CheckIsBoostUnlock(BoostTypeEnum boost);

bool GetGameGuideState(int groupId);                             // whether that guide is finished
void SaveGameGuide(int groupId, bool finished);

void AddLevelEnterTime(int levelId);
int GetLevelEnterTime(int levelId);                              // how often it was entered
int GetLevelFailures(int levelId);                               // how often it was lost in a row
int GetLastFailures(int mapId);                                  // the same for the level of that map that was lost last

}  // namespace GameHelper
