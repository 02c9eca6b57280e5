/*
 * Starts the record of each attempt at a level and reports the first entry into the early ones.
 * Every attempt gets a new record, but only ordinary levels have their entries counted.
 */
#include "game/level/session/GameBIManager.h"

#include "game/level/kitchen/GameHelper.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/services/ZIRA.h"

// The first levels, each with the event that reports the player's first entry.
static const std::pair<int, GameEventType> firstEntries[] = {
    {1001, GameEventType::GameEventGuideLv1FirstEntry},   {1002, GameEventType::GameEventGuideLv2FirstEntry},
    {1003, GameEventType::GameEventGuideLv3FirstEntry},   {1004, GameEventType::GameEventGuideLv4FirstEntry},
    {1005, GameEventType::GameEventGuideLv5FirstEntry},   {1006, GameEventType::GameEventGuideLv6FirstEntry},
    {1007, GameEventType::GameEventGuideLv7FirstEntry},   {1008, GameEventType::GameEventGuideLv8FirstEntry},
    {1009, GameEventType::GameEventGuideLv9FirstEntry},   {1010, GameEventType::GameEventGuideLv10FirstEntry},
    {1011, GameEventType::GameEventGuideLv11FirstEntry},  {1012, GameEventType::GameEventGuideLv12FirstEntry},
    {1013, GameEventType::GameEventGuideLv13FirstEntry},  {1014, GameEventType::GameEventGuideLv14FirstEntry},
};

void GameBIManager::EnterLevel(const LevelCollection& entered, bool isRetry) {
    // Replaces the whole record, so that nothing from the previous attempt remains in it.
    LevelInfo = {.enterMode = isRetry ? "retry" : "entry"};
    GameStaticMemberManager::Instance().SecondChanceBoostTime = 0;
    if (!entered.IsOrdinary()) return;
    int levelId = entered.LevelId;
    GameHelper::AddLevelEnterTime(levelId);
    // This entry was counted just above, so the first one reads 1. Retries are counted too.
    if (GameHelper::GetLevelEnterTime(levelId) > 1) return;
    // Levels that aren't in the table send nothing.
    for (auto& [level, event] : firstEntries)
        if (level == levelId) ZIRA::Instance().SendGameEvent(event);
}
