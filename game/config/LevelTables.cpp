#include "game/config/LevelTables.h"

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
