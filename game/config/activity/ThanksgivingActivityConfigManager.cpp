/*
 * Reads the leaf activity's tables twice from the same text: into its own rows and into the common
 * rows of HolidayTables. The lookup by level number searches the own rows, the one by
 * LevelCollection the common rows.
 */
#include "game/config/activity/ThanksgivingActivityConfigManager.h"

#include "game/level/session/LevelCollection.h"

COLUMNS(ThanksgivingActivityConfig, Id, OpenType, OpenTypeParam, ExchangeRate, FreeLeaf, ActivityType)
COLUMNS(ThanksgivingActivityCardConfig, CardID, RedeemPrice, ShowOrder, Desc)
COLUMNS(ThanksgivingActivityLevelProbability, Id, LevelRange, LeafExpectation, Probability, TimeCoefficient)
COLUMNS(ThanksgivingActivityStage, Id, NeedCard, RewardType, RewardCount, RewardCard, Desc)
COLUMNS(ThanksgivingActivityNPCList, NpcNameList)

void ThanksgivingTables::Read(TableReader& file) {
    file.TableIfAny("activityconfig", ActivityConfigs);
    file.TableIfAny("cardconfig", Cards);
    file.TableIfAny("levelprobability", LevelProbabilities);
    file.TableIfAny("stage", Stages);
    // This also runs the checks of HolidayTables on the tables of the same names, and reads the
    // figures that NPCNames returns.
    Common.Read(file);
}

const ThanksgivingActivityConfig* ThanksgivingActivityConfigManager::GetActivityConfig() const {
    // Only the first row counts.
    return ActivityConfigs.empty() ? nullptr : &ActivityConfigs.front();
}

const ThanksgivingActivityLevelProbability* ThanksgivingActivityConfigManager::GetActivityLevelProbabilityConfig(int levelId) const {
    return RowOfLevel(LevelProbabilities, levelId);
}

const ActivityLevelProbability* ThanksgivingActivityConfigManager::GetActivityLevelProbabilityConfig(const LevelCollection& lc) const {
    return Common.GetActivityLevelProbabilityConfigById(lc.LevelId);
}
