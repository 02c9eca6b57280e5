/*
 * Reads the winning streak's rows, whose MinWinLevelAmount is stored under a different spelling,
 * then checks their opening conditions.
 */
#include "game/config/activity/WinStreakConfigManager.h"

#include "game/config/TableChecks.h"

COLUMNS(WinStreakConfig, Id, OpenType, OpenTypeParam, StoredAs(MinWinLevelAmount, "MinWinLevelAmout"), BuffReward)

void WinStreakTables::Read(TableReader& file) {
    file.Table("activityconfig", WinStreakConfigs);
    CheckConditions(file, "activityconfig", WinStreakConfigs);
}
