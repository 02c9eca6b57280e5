// The steps of the guides outside levels. The save keeps the finished ones by these numbers.
#pragma once

// Gives each guide step outside levels its fixed number, which WorldGuideManager also sends with
// its event for a finished step. A name without a value gets the number before it plus one.
// Inserting, removing or moving a name therefore shifts those behind it up to the next written
// number, and the guides in existing saves would then stand for other steps.
enum class GuideStepEnum {
    None,
    E_World, E_World1, E_World2, E_ChooseLv, E_BeginLv, E_Target1, E_Target2, E_Target3, E_Target4, E_Target5, E_Target6,
    E_Target7, E_UnlockWorld, E_UnlockWorld_1, E_UnlockWorld_2, E_UnlockWorld_3, E_UnlockFirstMap, E_UnlockFirstMap_1,
    E_UnlockFirstMap_2, E_NewUpgradeDrink, E_NewUpgradeDrink_1, E_NewUpgradeDrink_2, E_NewUpgradeTray, E_NewUpgradeTray_0,
    E_NewUpgradeTray_2, E_NewUpgradeCooker, E_NewUpgradeCooker_0, E_NewUpgradeCooker_1, E_NewUpgradeCooker_2,
    E_NewUpgradeCommon, E_NewUpgradeLevel7, E_NewUpgradeLevel8, E_OnClickStart, E_NewUpgradeDecoration,
    E_NewUpgradeDecoration_0, E_NewUpgradeDecoration_1, E_NewUpgradeDecoration_2, E_Reputation, E_NewUpgradeTray_1,
    E_UpgradeFood, E_DailyBonus, E_FriendHelp, E_UpgradeService, E_UpgradeCooker, E_UpgradeTray, E_SuperBoost, E_BoostStore,
    E_HourlyBonus, E_InstantBoost, E_DoubleProfit, E_OpenAchievement, E_GetAchievement, E_OpenNewWorld, E_UnlockNewWorld,
    E_ReUnlockLv, E_LvFailedAndUpgrade, E_CollectFrag, E_ThrowFood, E_UnlockRound, E_StoreButtonClick, E_StepNumber,
    // The first run counts from None = 0 up to E_TargetAll = 65. A new step put right behind
    // E_TargetAll gets 66 and shifts no other.
    E_Lost1101, E_AddComboTime, E_Spin, E_TargetAll, E_GuildStart = 6000, E_GuildSelect, E_GuildChat, E_GuildHelp, E_GuildFirstReward,
    E_GuildManager, E_GuildMember, E_GuildInfo, E_GuildInviteNormal, E_GuildFriendInvite, E_GuildChooseInvite,
    E_GuildSendInvite, E_StarterPackGO, E_OpenStore, E_Map99, E_FriendInviteAskSend = 8000, E_ReviveWithChance = 9000,
    E_ReviveChanceFree, E_ReviveWithTime, E_ReviveWithTimeFree, E_StartGameCommon = 10000, E_XmasBellActivityButton = 200002,
    E_XmasBellActivityLevelStartTip = 200012, E_XmasBellActivityBuilding = 200022, E_XmasSnowActivityButton = 200001,
    E_XmasSnowActivityLevelStartTip = 200011, E_XmasBellActivityGallery = 200030, E_ThanksgivingActivityGuide = 100001,
    E_Easter2020MainUiButton = 41001, E_Easter2020CoinButton, E_Easter2020Card, E_Easter2020BuyCard = 41009,
    // The count goes back to 41004 here and reaches 41008 at E_Easter2020Gallery. One more name
    // behind that would get 41009, the number of E_Easter2020BuyCard.
    E_Easter2020GoldenItem = 41004, E_Easter2020GoldenCoupon, E_Easter2020PlayButton, E_Easter2020LevelPassInfo,
    E_Easter2020Gallery, E_Select_Appearance = 50001, E_Select_Color, E_Open_Dress, E_Decorate_Flow = 50007,
    E_BattlePassEntrance = 61001, E_BattlePassMainUI1, E_BattlePassMainUI2, E_BattlePassMainUI3, E_BattlePassMainUI4,
};
