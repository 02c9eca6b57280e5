#include "game/world/CareerUtils.h"

#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

#include <climits>

bool CommonUtils::IsOpenFrom(int levelId) {
    if (levelId >= GetLevelId(2, 0)) return GetUnlockedLevel() >= levelId;
    const ClientMgr& client = ClientMgr::Instance();
    int won = GetLevelIndex(client.MaxLevel());
    for (int map = 1; map < GetMapIdByLevelId(client.MaxLevel()); ++map) won += GetLevelIndex(client.GetHighestWonLevel(map));
    return won + 1 >= GetLevelIndex(levelId);
}

bool CommonUtils::IsOpenAfter(int levelId) { return levelId < INT_MAX && IsOpenFrom(levelId + 1); }
