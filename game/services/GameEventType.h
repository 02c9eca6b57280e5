// Events of the game itself, for analytics: one for each step that a feature reports. They are numbered like those in the protobuf
// messages.
#pragma once

// Gives each reported step a number that analytics can tell it by. The values count up by one from
// 0, except at four names that set their own: 53, 91, 120 and 154. This leaves 33 to 52, 57 to 90,
// 93 to 119 and 123 to 153 without a name. From 154 the count runs unbroken to 402, so a name
// inserted, removed or moved there shifts all that follow it; a new one belongs at the end.
// Neighbours in number need not be neighbours in play.
enum class GameEventType {
    // Start and application update
    GameEventGameStart, GameEventCheckUpdateStart, GameEventCheckUpdateFinish, GameEventCheckUpdateFailure,
    // This is 4, and GameEventLoadingStart below is 5: the groups are only for the reader and do
    // not restart the count.
    GameEventCheckUpdateOpenStore,
    // Loading and downloads
    GameEventLoadingStart, GameEventLoadingProgress, GameEventLoadingFinish, GameEventDownloadStart,
    GameEventDownloadFinish, GameEventDownloadFailure,
    // Login
    GameEventLoginScreen, GameEventLoginPlayStart, GameEventLoginPlayFinish, GameEventLoginPlayFailure,
    // Facebook takes 15 to 17 as start, finish and failure, the same order as the other ways to
    // log in, and the game server follows with a single event, 18.
    GameEventLoginFacebookStart, GameEventLoginFacebookFinish, GameEventLoginFacebookFailure, GameEventLoginGameServer,
    GameEventLoginEmailStart, GameEventLoginEmailFinish, GameEventLoginEmailFailure,
    // Server profile
    GameEventCreateProfileStart, GameEventCreateProfileFinish, GameEventCreateProfileFailure, GameEventGetProfileStart,
    GameEventGetProfileFinish, GameEventGetProfileFailure, GameEventChooseProfilePop, GameEventChooseProfileSelect,
    // This is 30, and the two tutorial events below end the first run at 32. A name added before
    // them would move them, but not the menu events, which start afresh at 53.
    GameEventChooseProfileForce,
    // First-time tutorial
    GameEventFteWorld, GameEventFteGame,
    // Menu and daily bonus
    GameEventTapMenu = 53, GameEventTapMenuDaiyBonus, GameEventClaimDaiyBonus, GameEventCloseDaiyBonus,
    // The first rating prompt
    GameEventFtePopRateUs = 91, GameEventFteCloseRateUs,
    // The first Facebook-binding prompt
    GameEventFtePopBindFacebook = 120, GameEventFteCloseBindFacebook, GameEventFteBindFacebookResult,
    // World map progress
    GameEventUnlockRound = 154, GameEventUnlockMap, GameEventDownloadMap, GameEventUnlockWorldGuide, GameEventUnlockWorldPop,
    // 159, counted from GameEventUnlockRound = 154, the last number that is written out.
    GameEventUnlockWorld, GameEventDownloadWorld, GameEventEnterWorld, GameEventFindKey, GameEventOpenShop,
    // Prompts and account
    GameEventRateUsPop, GameEventRateUs5, GameEventRateUsClose, GameEventBindFacebookPop, GameEventBindFacebookBind,
    GameEventBindFacebookLater, GameEventBindFacebookBindResult, GameEventLikeUsPop, GameEventLikeUsLike,
    GameEventLikeUsLater, GameEventSettingsOpen, GameEventContactUs, GameEventPushSend, GameEventPushClicked,
    // 178. It closes the account events, and the starter pack goes on with 179.
    GameEventResolveProfile,
    // Starter pack
    GameEventStarterpackAutopop, GameEventStarterpackFrommainui, GameEventStarterpackClickbuy,
    GameEventStarterpackBuysuc, GameEventFteTapShopTabBoost,
    // Completion pop-ups with a share button
    GameEventAchievementCompletePop, GameEventAchievementCompleteShare, GameEventAchievementCompleteOk,
    // 187 and 188 are the buttons of the pop-up for an unlocked map. Its showing,
    // GameEventUnlockMapPop, is 199 and stands after the friends, so the three do not form a
    // range.
    GameEventUnlockMapShare, GameEventUnlockMapOk, GameEventMapFullUpgradePop, GameEventMapFullUpgradeShare,
    GameEventMapFullUpgradeOk,
    // Friends
    GameEventSocialPop, GameEventSocialAsk, GameEventSocialSend, GameEventSocialAskAll, GameEventSocialSendAll,
    // 197 and 198 tell the two ways to invite apart; asking and sending have 193 to 196.
    GameEventSocialInviteSystem, GameEventSocialInviteFacebook,
    // The new-restaurant pop-up shown, and the privacy consent
    GameEventUnlockMapPop, GameEventPrivacyPop, GameEventPrivacyAccept,
    // Boost and upgrade tips
    GameEventPopUseBoostToPlay, GameEventTapUseBoostToPlay, GameEventPopFailUpgradeTutorial,
    GameEventTapFailUpgradeButton, GameEventPopKeepUpgradeTips,
    // Achievements and gallery
    GameEventAchievementTapTab, GameEventGalleryTapEntry, GameEventGalleryViewCard, GameEventShareCard,
    // Daily tasks
    GameEventDailyTaskOpen, GameEventDailyTaskRefresh, GameEventDailyTaskPlay, GameEventDailyTaskFinish,
    GameEventDailyTaskPointsReset,
    // The return bonus
    GameEventReturnBonusPop, GameEventReturnBonusClaim, GameEventPopComboBoostTutorial, GameEventTapSelectComboBoost,
    // Offers that pop up by themselves and a coupon
    GameEventRemoveAdsAutopop, GameEventRemoveAdsClickbuy, GameEventRemoveAdsBuysuc, GameEventBoostSpecialOfferAutopop,
    // 224 and 225. Unlike the offer to remove ads, which has 220 to 222 for pop-up, click and
    // purchase, these have one event each.
    GameEventNewRovaAutopop, GameEventCoupon,
    // Asking again for Facebook data access and for a fresh Facebook access token
    GameEventReauthFacebookDataAccessPop, GameEventReauthFacebookDataAccessSuccess,
    GameEventReauthFacebookDataAccessFailure, GameEventReauthFacebookAccessTokenPop,
    // 230 and 231. Data access and access token have three events each, 226 to 228 and 229 to 231,
    // so a result must be reported with the name of its own prompt.
    GameEventReauthFacebookAccessTokenSuccess, GameEventReauthFacebookAccessTokenFailure,
    // The sign-in challenge
    GameEventSigninChallengeSign, GameEventSigninChallengeResign, GameEventSigninChallengePopup,
    // Save progress and Apple login
    GameEventLoginSaveProgress, GameEventLoginSaveProgressClose, GameEventSettingSaveProgress,
    // Apple has 239 to 241, far from the other logins at 12 to 21: a test for "some login event"
    // cannot be a single range.
    GameEventSettingSaveProgressClose, GameEventLoginAppleStart, GameEventLoginAppleFinish, GameEventLoginAppleFailure,
    GameEventEnterGameLoadingStart,
    // First-run guide outside levels
    GameEventGuideCompleteCreation, GameEventGuideClickRandomAppearance, GameEventGuideCreateRoleName,
    GameEventGuideClickRandomName, GameEventGuideCreateRoleNameComplete, GameEventGuidePlayCg, GameEventGuideSkipCg,
    GameEventGuidePlayCgEnd, GameEventGuideGiftPackagePops, GameEventGuideClickGoDoubleStore, GameEventGuideClickToLeave,
    // 254. The next group starts at 255, the last value that fits into an unsigned byte, so these
    // numbers need a wider type wherever they are stored.
    GameEventGuideClickToLeaveWithoutPurchasing,
    // The first fourteen levels
    GameEventGuideLv1FirstEntry, GameEventGuideLv1FirstSettlement, GameEventGuideLv2FirstEntry,
    GameEventGuideLv2FirstSettlement, GameEventGuideLv3FirstEntry, GameEventGuideLv3FirstSettlement,
    // Level 4 has its pop-up last: entry 261, settlement 262, pop-up 263. Levels 1 to 3 have no
    // pop-up event at all.
    GameEventGuideLv4FirstEntry, GameEventGuideLv4FirstSettlement, GameEventGuideLv4FirstLevelPops,
    // From here to level 14 each level takes three numbers, with the pop-up first. Level n starts
    // at 264 + 3 * (n - 5): level 5 at 264, level 10 at 279. The formula does not hold for the
    // levels before.
    GameEventGuideLv5FirstLevelPops, GameEventGuideLv5FirstEntry, GameEventGuideLv5FirstSettlement,
    GameEventGuideLv6FirstLevelPops, GameEventGuideLv6FirstEntry, GameEventGuideLv6FirstSettlement,
    GameEventGuideLv7FirstLevelPops, GameEventGuideLv7FirstEntry, GameEventGuideLv7FirstSettlement,
    GameEventGuideLv8FirstLevelPops, GameEventGuideLv8FirstEntry, GameEventGuideLv8FirstSettlement,
    GameEventGuideLv9FirstLevelPops, GameEventGuideLv9FirstEntry, GameEventGuideLv9FirstSettlement,
    GameEventGuideLv10FirstLevelPops, GameEventGuideLv10FirstEntry, GameEventGuideLv10FirstSettlement,
    GameEventGuideLv11FirstLevelPops, GameEventGuideLv11FirstEntry, GameEventGuideLv11FirstSettlement,
    GameEventGuideLv12FirstLevelPops, GameEventGuideLv12FirstEntry, GameEventGuideLv12FirstSettlement,
    GameEventGuideLv13FirstLevelPops, GameEventGuideLv13FirstEntry, GameEventGuideLv13FirstSettlement,
    // 291 to 293, as the formula gives: 264 + 3 * 9 = 291. A level 15 put here would shift all the
    // tutorial steps below.
    GameEventGuideLv14FirstLevelPops, GameEventGuideLv14FirstEntry, GameEventGuideLv14FirstSettlement,
    // Tutorial steps
    GameEventGuideChooseAppearance, GameEventGuideChangeAppearance, GameEventGuideUpgradeVoziver,
    // 297 to 300. GameEventGuideReturnRestaurant1 is 299, while its namesake ending in 2 is 304:
    // two separate steps, not one step with a counter.
    GameEventGuideImproveMachine, GameEventGuideBeverageMachine, GameEventGuideReturnRestaurant1, GameEventGuideLookMachine,
    GameEventGuideMakeLemon, GameEventGuideBuyNewVoziverw, GameEventGuideClickHereBuyPallets, GameEventGuideReturnRestaurant2,
    GameEventGuideTryNewTray, GameEventGuideUsedTemporarily, GameEventGuideGetKey, GameEventGuideNewGame,
    GameEventGuideInviteAssistant, GameEventGuideSignIn, GameEventGuideSecondVoziverw, GameEventGuideDeviceMenu,
    GameEventGuideBuyThisVoziverw, GameEventGuideWaitForPeriod, GameEventGuideSpeedUp, GameEventGuideGoBackRestaurant,
    GameEventGuideExperienceNewVoziverw, GameEventGuideOneMoreVoziverw, GameEventGuideDontForgetUpgrade,
    GameEventGuideLevelEasier, GameEventGuideServeCustomersWin, GameEventGuideDressOurselvesUp, GameEventGuideLetsChangeApron,
    GameEventGuideClickHereChangeClos, GameEventGuideTryPersonalizedCombinations, GameEventGuideOopsDontHaveCoins,
    GameEventGuideDoubleCoinClick, GameEventGuideNoCustomersLeave, GameEventGuideDressUpCustomers, GameEventGuideNiceFloor,
    GameEventGuideClickOnUseIt, GameEventGuideTasteGreat, GameEventGuideNoFoodBeDiscarded, GameEventGuideWholeBlock,
    GameEventGuideRestaurantsUnlock, GameEventGuideContinueProvide, GameEventGuideClickReturnRestaurant,
    GameEventGuideUnlockNewRestaurants, GameEventGuideClickHereUnlockNewRestaurants, GameEventGuideEnterNewRestaurant,
    GameEventGuideLetMeStartGame, GameEventGuideUpgradeVoziverReward, GameEventGuideUsingDiamondsCustomersAnd30S,
    // The two steps WillGiveFree1 and WillGiveFree2 are 344 and 346, with another one between
    // them, so adding one to the first does not give the second.
    GameEventGuideWillGiveFree1, GameEventGuideGetMoreOpportunities, GameEventGuideWillGiveFree2, GameEventGuideValuePackages,
    GameEventGuideNeedEarnEnoughCoins, GameEventGuideNeedGetEnoughCustomer, GameEventGuideNoCustomersBeAngry,
    // The guild steps begin at the end of this line, with GameEventGuideJoinGuild, 353.
    GameEventGuideBurnFood, GameEventGuideNeedGetEnoughHappyCustomers, GameEventGuideJoinGuild,
    GameEventGuideAssistantsInGuild, GameEventGuideJoinOrCreateGuild, GameEventGuideChatHere, GameEventGuideFindAnAssistant,
    GameEventGuideJoinedGuildReward, GameEventGuideInviteNewPlayers, GameEventGuideGuildInvitationButton,
    GameEventGuideGuildContribution, GameEventGuideGuildInformation, GameEventGuideTopGuilds,
    GameEventGuideShowsActivePlayers, GameEventGuideFriendsNotJoined, GameEventGuideSelectInvite,
    GameEventGuideSendInvitation, GameEventGuideManageGuild, GameEventGuideActiveGuildMembersPoints,
    GameEventGuideModeratorsManageGuild, GameEventGuideFriendSystem, GameEventGuideInviteFriendDiamonds,
    // 373 and 374 end the tutorial steps, which began at 294.
    GameEventGuideRequestStrength, GameEventGuideSendStrength,
    // In-level guide and failed level
    GameEventIngameguideStepFinish, GameEventTapFailExitButton, GameEventTapFailRetryButton,
    // Segmentation markers, wheel and story
    GameEventRfmTypeLogin, GameEventRfmTypePay, GameEventSpin, GameEventPlot,
    // Battle pass
    GameEventHalloweenFirstInvitation, GameEventHalloweenFirstMain, GameEventHalloweenFirstVip,
    // 385 to 387. The six events with "First" in their name have 382 to 387.
    GameEventHalloweenFirstBuyVip, GameEventHalloweenFirstLevelup, GameEventHalloweenFirstBuyLevelup,
    // 388 to 391, without counterparts for the two "FirstBuy" events. Hence the distance to the
    // "First" event varies: 388 - 382 is 6, but for the level-up 391 - 386 is 5. Choose by name,
    // not by an offset.
    GameEventHalloweenInvitation, GameEventHalloweenMain, GameEventHalloweenVip, GameEventHalloweenLevelup,
    GameEventHalloweenPumpkin,
    // Win streak
    GameEventWinstreakBegintime, GameEventWinstreakSuccessendtime, GameEventWinstreakMaxwinstreakcount,
    // 396 and 397; the win streak as a whole has 393 to 397.
    GameEventWinstreakEnterlevelcount, GameEventWinstreakStreak,
    // Dress, decoration, recall and rewarded videos
    GameEventChangeDress, GameEventChangeDecoration, GameEventRecallReward, GameEventRewardVideoShow,
    // 402, the highest value. A new event goes after it, where it leaves all others as they are.
    GameEventRewardVideoTap,
};
