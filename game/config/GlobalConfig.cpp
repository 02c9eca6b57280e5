/*
 * Binds the fields of GlobalConfig to the names under which their values are stored, so that the
 * struct can be filled by name.
 */
#include "game/config/GlobalConfig.h"

// A plain entry serves as both field and stored name, so renaming such a field also changes the
// name that is looked up in the data. StoredAs separates the two: code uses
// AnnouncementUnlockLevel while the data say "AnouncementUnlockLevel". Its strings must keep the
// data's spelling, letter for letter. A new field needs an entry here as well as its declaration,
// or it is not linked to the data and stays at its initial value.
COLUMNS(GlobalConfig, GameVersion, MaxUserEnergy, EnergyRefillTime, EnergyRefillAmount, EnergyGemPrice, CoinInitialAmount,
        GemInitialAmount, InfinityEnergyShopID, InfinityEnergyDuration, GiveEnergyPushTime, DailyBonusUnlockLevel, LikeUsUnlockLevel,
        AchievementUnlockLevel, DailyTaskUnlockLevel, RateUsUnlockLevel, FacebookLoginUnlockLevel, StoredAs(AnnouncementUnlockLevel, "AnouncementUnlockLevel"),
        FailBoostRecommendationUnlockLevel, AdsDoubleIncomeUnlockLevel, FortuneWheelUnlockLevel, GameSoftGuideLimitLevel,
        PlayerMoveSpeed, PlayerSkatesTime, PlayerSkatesAdd, GameOutNPC, NPCMoveSpeed, GameOutNPCRefreshTime, SpeciallyNPCCustomer,
        GameoutNPCTalkBgTime, GameinProtagonistTalkTime, GameinProtagonistTalkSelectTime, StoredAs(NormalBodyAndDress, "NormalbBodyAndDress"),
        MaleChangeClothesAction, MaleChangeFaceAction, FemaleChangeClothesAction, FemaleChangeFaceAction, FortuneWheelResetTime,
        FortuneWheelNoJackpotCount, FortuneWheelWinJackpotCount, FortuneWheelPriceFactor, WinningStreakStartTime,
        WinningStreakLastTime, WinningStreakStartLevel, WinningStreakLastTime_FirstTime, Plot_protagonist_zoom, Plot_assistant_zoom,
        Plot_NPC_zoom, Plot_protagonist_offset, Plot_assistant_offset, Plot_NPC_offset, Plot_TextOutputSpeed,
        FBFriendEnergyDailyClaimLimitation, InviteRewardDiamond, InviteRewardLevel, inviteFriendStartReward, inviteFriendRewardAdd,
        inviteFriendCanAddUpLimit, Map99CD, Map99Unlock, Map99NewMapUnlock, SmallMagicFoodMaxCount, StoredAs(ServerActivityDataFetchCD, "SeverActivityDataFetchCD"),
        ActivityPrefix, ActivityPrefixDec, FoodInGroupRandomWeight, adBuffLevelPercent, RemoveAdPopUpUnlockLevel,
        RemoveAdPopUpDailyLimit, RemoveAdPopUpShowAdCount, StoredAs(FortuneWheelFirstJackpot, "FortuneWheelFisrtJackpot"), RFMModelRAverage, RFMModelFAverage,
        RFMModelMAverage)
