/*
 * Reads the challenge's settings, levels and milestones, and finds the milestone that belongs to a
 * level. Read reports tables that the lookups and the level count couldn't work with. A level
 * leads to a block number, and that number is the Id of the milestone row.
 */
#include "game/config/activity/NoDieChallengeConfigManager.h"

#include "engine/core/Log.h"
#include "game/config/TableChecks.h"
#include "game/core/FindRow.h"

COLUMNS(NoDieChallengeConfig, OpenType, OpenTypeParam, PlayerMinLevel, CheckPointStep, LevelAmount, EnergyRefillTime,
        EnergyRefillAmount, MaxUserEnergy, EnergyGemPrice, StoredAs(ResetLevelProgressDaily, "ResetLevelProgreeDaily"),
        ResetLevelProgressWhenFail)
COLUMNS(NoDieChallengeLevelConfig, ActivityLevelId, UnlockStatusLevelId, MapId, OverlappedDefaultPatience, LevelFailType, LevelPassType,
        LevelPassValue, Timeout, OverlappedRangePatience)
COLUMNS(NoDieChallengeMilestoneConfig, Id, MilestoneReward, RewardBox)

void NoDieChallengeTables::Read(TableReader& file) {
    file.Table("activityconfig", ChallengeActivityConfigs);
    CheckConditions(file, "activityconfig", ChallengeActivityConfigs);
    file.Table("level", ChallengeLevelConfigs);
    ReadLevels(file);
    file.Table("milestones", NoDieChallengeMilestones);
    // Counts the ids from 1 up to the first gap: with rows 1, 2 and 4 it stops at 2, so a
    // LevelAmount of 3 fails.
    int levels = 0;
    while (FindRow(ChallengeLevelConfigs, levels + 1, &NoDieChallengeLevelConfig::ActivityLevelId)) ++levels;
    for (const NoDieChallengeConfig& row : ChallengeActivityConfigs) {
        // GetMilestoneConfigByLevelId divides by this number.
        if (row.CheckPointStep < 1) file.Fail("activityconfig has no CheckPointStep");
        if (row.LevelAmount < 1 || row.LevelAmount > levels) file.Fail("level must have the rows 1 to LevelAmount");
    }
}

const NoDieChallengeMilestoneConfig* NoDieChallengeConfigManager::GetMilestoneConfigByMilestoneId(int milestoneId) const {
    const auto* row = RowWithId(NoDieChallengeMilestones, milestoneId, [](const NoDieChallengeMilestoneConfig& each) { return each.Id; });
    if (!row) Log::Error("### NoDieChallengeMilestoneConfig Error ###{}", milestoneId);
    return row;
}

const NoDieChallengeMilestoneConfig* NoDieChallengeConfigManager::GetMilestoneConfigByLevelId(int levelId) const {
    if (ChallengeActivityConfigs.empty()) return nullptr;
    // Levels start at 1, hence the shift by one: with a step of 5, levels 1 to 5 give milestone 1
    // and level 6 gives 2.
    return GetMilestoneConfigByMilestoneId((levelId - 1) / ChallengeActivityConfigs.front().CheckPointStep + 1);
}
