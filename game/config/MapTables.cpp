#include "game/config/MapTables.h"

COLUMNS(CopyConfig, LevelId, LvNum, MapId, LevelPassType, LevelPassValue, LevelFailType, FailValue, TimeOut, Hard, SimSlotCount,
        ShuffleTimeline, LoopFlag, OverlappedDefaultPatience, PromptLocation, PatientTime, CustomerGapTime, FoodBurnTime,
        StoredAs(SuggestedBoosts, "SuggetedBoots"), UnlockFragment, BonusDiamond, Reward1_ID, Reward1_Num, Reward2_ID,
        Reward2_Num, Reward3_ID, Reward3_Num, AdsStartFailCount, AdsTimeBonus, StoredAs(AdsCustomerBonus, "AdsCutomerBonus"))
COLUMNS(TimelineCustomerInfo, Time, CustomerType, Foods)
COLUMNS(TimelineConfig, LevelId, Infos)
COLUMNS(FoodConfig, Id, Name, Description, Type, Servable, UnlockLevel, FormulaId, Ingredients, Price, Audio, FoodHungPoint,
        OrderPrefab, OrderHungPoint, MutexHungPoint, FoodType, GroupId)
COLUMNS(FormulaConfig, Id, OutPut, Ingredients, Priority, PriceWeights, AutoApply)
COLUMNS(CookRegionConfig, Id, AreaId, Name, CompetitionGroupId, CompetitionLevel, SupplyMaterial, AutoStart, AutoGatherCount,
        PhaseTime1, PhaseFormulaId1, PhaseFormulaId2, ProgressBarStyle, AudioBegin, AudioWork, AudioEnd, AudioBurnt,
        ActionInstantCook, HungNode, FocusNode, AnimNode, BindScaleNode, DishNode, AnimType, AnimSpeedRatio,
        IsDirectServeToCustomer, CanInstantCook, TriggerCooker, FoodUnlock, IsCombinedFoodCook)
COLUMNS(FoodRegionConfig, Id, AreaId, SupplyMaterial, Limit, OriginalCount, HungNode)
COLUMNS(PlateRegionConfig, Id, AreaId, SupplyMaterials, HungNode, StaticSpritesBindFood, StaticSpritesBindArea,
        IsTrayDishFromCooker, IsCombinedRawFood)
COLUMNS(UnlockRegionConfig, Id, Level, LevelId, LevelRange)
COLUMNS(HandtrayWeightConfig, Name, BurnWeight, RawWeight, SubsetWeight, PatienceWeight, PriceWeight)
COLUMNS(DecorationConfig, DecorationId, OpenType, OpenValue, UnlockBindType1, UnlockBindValue1, UnlockBindType2, UnlockBindValue2,
        UltraBindType, UpgradeBindType, UpgradeBindValue, HungNode)
COLUMNS(UpgradeConfig, Id, Level, Name, Image, Type, AreaIds, FoodIds, FacilityIds, NewfacilityIds, UnlockLevelId, UnlockDelay,
        Cash, Diamond, GiftLevelId, DeliverTime, Reputation, Property1Description, Property1Value, Property1Icon, Property2Description,
        Property2Value, Property2Icon, RecommendLevel, RecommendPriority, ShowPriority, Notes)
COLUMNS(ReputationConfig, Level, Reputation, IdleIncome, IdleTime, Reward1_ID, Reward1_Value, Reward2_ID, Reward2_Value,
        Reward3_ID, Reward3_Value)
COLUMNS(StageRewardConfig, Target, Stage, RewardBoxType, LevelId, Reward1_ID, Reward1_Number, Reward2_ID, Reward2_Number,
        Reward3_ID, Reward3_Number, ChangeReward1_ID, ChangeReward1_Number)
