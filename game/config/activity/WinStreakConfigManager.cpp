#include "game/config/activity/WinStreakConfigManager.h"

COLUMNS(WinStreakConfig, Id, OpenType, OpenTypeParam, MinWinLevelAmout, BuffReward)
