#include "game/config/activity/WinStreakConfigManager.h"

COLUMNS(WinStreakConfig, Id, OpenType, OpenTypeParam, StoredAs(MinWinLevelAmount, "MinWinLevelAmout"), BuffReward)
