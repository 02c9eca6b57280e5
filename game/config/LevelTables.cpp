/*
 * Loads the restaurants, their rounds and the settings that all levels share. Read rejects figures
 * that other code could not work with, and derives two things from the raw rows: the level range
 * of each round and the separate lines that people in the dining hall say.
 */
#include "game/config/LevelTables.h"

#include "game/config/TableReader.h"
#include "game/core/TextUtils.h"

COLUMNS(MapConfig, Id, WorldId, LevelCount, FixedLevel, MapName, MapICON, LevelPrefab, OpenOrClosed, RandomLevel, StoryCount,
        LevelBegin, LevelEnd, NextMapIcon, NextMapInfo)
COLUMNS(RoundConfig, Id, MapId, WorldId, LevelRegion, UnlockFragmentCount)
COLUMNS(BoostConfig, Id, BoostId, Name, Desc, Image, AtlasName, Duration, UnlockLevel, CostDiamond, BuyCount, CanBuy, InitAmount,
        StoredAs(IsFreeInTutorial, "IsFreeinTutorial"), StoredAs(DiamondPackRecommend, "DiamondPackRecomend"), DescCn)
COLUMNS(CustomerTypeConfig, StoredAs(CustomerId, "CutomerId"), PatientSteps, DecPatienceSpeed, CustomerWalkSpeed, ServingPatience,
        BindCustomerName)
COLUMNS(ComboConfig, Id, Time, Display, Audio, ComboCount)
COLUMNS(GoaldataConfig, Id, GoalType, GoalID, Image, Description, DescriptionShort)
COLUMNS(NPCAttrConfig, worldId, mapId, NPCName, asDiners, NPCZoom, NPCTalk)
COLUMNS(ProtagonistTalkConfig, TalkId, TalkType, TalkTxt, TalkInMapId, NextTalkId)
COLUMNS(RecommendedLevelConfig, Id, FromLevel, ToLevel)
COLUMNS(NewWorldBonusConfig, MapId, WorldId, BonusType, BonusAmount)

void LevelTables::Read(TableReader& file) {
    file.Table("mapconfig", MapConfigs);
    if (MapConfigs.empty()) file.Fail("mapconfig is empty");
    file.Table("rounds", RoundConfigs);
    // Turns each LevelRegion text into numbers, so it must follow the loading of the rounds and
    // precede the check below. "[1001,1010]" passes as 1001 to 1010; "[1010,1001]" fails, as its
    // end lies before its start.
    RoundRegions.Init(RoundConfigs);
    for (auto [round, range] : RoundRegions.regions)
        if (range.start < 1 || range.end < range.start) file.Fail(fmt::format("rounds: {} has no levels", round));
    file.Table("boosts", BoostConfigs);
    // CostDiamond pays for BuyCount boosts together, so a count below 1 would leave the price
    // without meaning.
    for (const BoostConfig& row : BoostConfigs)
        if (row.BuyCount < 1) file.Fail(fmt::format("boosts: {} has no BuyCount", row.Id));
    file.Table("customer", CustomerTypeConfigs);
    file.Table("comboconfig", ComboConfigs);
    file.Table("goaldata", GoaldataConfigs);
    file.Table("npcattrconfig", npcAttrCfgs);
    // talks is no column and is filled here: "a&b" gives the lines "a" and "b". Without any text
    // it stays empty. Each line is copied, so it doesn't depend on NPCTalk afterwards.
    for (NPCAttrConfig& row : npcAttrCfgs)
        if (!row.NPCTalk.empty())
            for (std::string_view line : Split(row.NPCTalk, '&')) row.talks.emplace_back(line);
    file.Table("protagonisttalkconfig", MasterRoleTalkConfigs);
    // This table may be missing, unlike the others here.
    file.TableIfAny("recommendedlevel", RecommendedLevelConfigs);
}
