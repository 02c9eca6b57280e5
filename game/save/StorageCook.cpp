/*
 * Holds the list of what is stored of the player's main progress, and the few methods that do more
 * than hold a value. Diamonds carries an older balance over on first use, and CoinsOf looks up the
 * purse of one world under the key that CoinKey builds. Other code reaches the record through
 * PlayerSave.
 */
#include "game/save/StorageCook.h"

#include "game/save/StorageManager.h"

// Defaulted here and not in the header, so the code that builds and destroys all these members is
// compiled in this file alone.
StorageCook::StorageCook() = default;
StorageCook::~StorageCook() = default;

// A member missing from this list would be neither saved nor cleared, and its value in a loaded
// save would end up in UnknownMembers. Reading looks members up by name, so the order matters only
// for the written text.
COLUMNS(StorageCook, LevelProgressArr, UpgradeData, WorldData, BoostsData, BoostsGuideGiveData, BoostsBuyData,
        BoostsFromIpaData, Gallery, ReunlockLevelIds, GuiderStepArray, RateUsData, LikeUsData, LastDailyTaskProgress,
        LastTaskVavorevContent, LastTaskVavorevRewardFetched, LastTaskVavorevProgress, LastFinishTaskUTCTime,
        IsNewDailyTaskSystem, FinishedGuideTaskIds, LastRefreshActivationTime, ClaimedActivationStage, CurrentActivation,
        ActivityHighScore, AdVideoWatchCount, AdVideoWatchTime, InjectedData, PromotionDataNew, LastPromotionPopTime,
        LastPromotionPopAppName, ActivityDataNew, Energy, LastAddEnergyTime, HourlyBonusLevel, HourlyBonusTime, LastWorldId,
        MaxBonusWorld, LastLoginDay, ConsecutiveLoginDays, TotalLoginDays, LastClaimDailyBonusDay, LeftWatchCount,
        LastWatchTime, NewBeeTimeLeftInSeconds, StoredAs(UnlimitedEnergyTimeLeftInSeconds, "UnlimitEnergyTimeLeftInSeconds"),
        StoredAs(UnlimitedEnergyEndUTCTimeInSeconds, "UnlimitEnergyEndUTCTimeInSeconds"),
        FriendHelpLastDay, Diamond, Coin, VavorevDiamond, MergedDiamond, FragmentCount, TotalFragmentCount, ReunlockExpireTime,
        MaxUnlockRoundId, RoleExp, RoleSilentExp, RoleLevel, VipBoughtTime, VipClaimTimes, LastReceiveVipTime, ThankLetterRead,
        LastTaskBonusClaimed, LastAcceptEnergyTime, LastAcceptEnergyCount, CurrentPromotionAppName, CurrentPromotionFromName,
        LastClaimDailyTaskTime, LastCreateDailyTaskGroup, LastCreateDailyTaskTime, UnclaimedBonusId, LastTaskRefreshTime,
        CurrentTaskBonusId, CurrentTaskBonusParam, CurrentTaskBonusCount, CurrentTaskRead, CurrentTaskBonusUTCTime,
        CurrentTaskCoinsCount, ResVersion, AdEnterGameCoolDownTime, AdResetTime, AdSettingWatchCount,
        FacebookBindingRewardFetched, EmailBindRewarded, LastLevel, MaxLevel, MaxWorld, LastDisplayId, MaxDisplayId,
        OpenStoreTimesWithoutPayment, AchievementProgress, MusicClose, SoundEffectClose, GameGuideData, Privacy_agreed,
        FacebookLoginLastPopTime, NewWorldBounds, StarterPackBuyCount, StarterPackBeginTime, StarterPackLastPopTime,
        BuyBoostNum, IsSentBeInvited, SaleData, SpecialOfferSaleData, SpecialOfferSaleDataGroupUser, WorldProgressReward,
        ContinuousFailureNum, StoreSaleData, RechargedValues, UnClaimedReturnBonusId, LastClaimReturnBonusTime,
        LastOpenRemoveAdsWindowTime, TodayOpenRemoveAdsWindowCount, LastRemoveAdPopUpShowAdTime, RemoveAdPopUpShowAdCount,
        BoostSpecialOfferBoostId, BoostSpecialOfferBuyTimeDic, BoostSpecialOfferEndTime, BoostSpecialOfferCurBuyState,
        BoostSpecialIsPopWindow, NewRovaBuyState, NewRovaEndTime, NewRovaPopWindowTime, StarterPackSelectId,
        BuyEnergyBundleBuyTime, BuyEnergyBundleBuyCount, AlwaysNewStore, RoleData, MapFurniture, VavorevBill, ReputationDate,
        VavorevSmile, Guild, GuildRank, UnlockAssistant, StoryPoint, StoryIndex, ConfigScheme, PlayCG, LastRevenueUSDCent,
        FirstRevenueTime, SpinData, ReviveData, AdTaskData, PlotData, LastBattlePassInfo, PumpkinData, BuyBattlePassGift,
        LastPopGiftDate, LastLoginDate, WinStreakNew, ClientMailSet, InviteFriendRewards, Map99BeginTime, Map99ConfigId,
        Map99Opened, BuffData, RewardsData, IsVIP, PaidOrders, NoAdsBought, ReceivedPresents, UnheardEnergyEnd,
        LapsedEnergyEndInSeconds, LapsedEnergyTimeLeftInSeconds)

StorageCookDiamond& StorageCook::Diamonds() {
    // Diamond is copied into VavorevDiamond once, and MergedDiamond is saved with them so that
    // this holds across runs. With Diamond at 120, the first call sets the balance to 120; if 30
    // are then spent, the next call returns 90. Without the flag it would be back at 120. Code
    // that reads VavorevDiamond directly before the first call misses the amount in Diamond.
    if (!MergedDiamond) {
        VavorevDiamond.SetValue(Diamond);
        MergedDiamond = true;
    }
    return VavorevDiamond;
}

// World 3 has the key "islandId_3". These keys are part of the save, so another prefix would leave
// the stored purses unfound.
std::string StorageCook::CoinKey(int worldId) { return "islandId_" + std::to_string(worldId); }

// A world without a purse counts as 0 coins, and asking does not create one. A negative balance
// also shows as 0: with -5 stored the result is 0, while the purse itself keeps -5.
int StorageCook::CoinsOf(int worldId) const {
    const StorageCookCoin* purse = Coin.Find(CoinKey(worldId));
    return purse ? std::max(0, purse->GetValue()) : 0;
}

// Gives a reference to the record that the manager holds, not a copy, so changes made through it
// go into the save.
StorageCook& PlayerSave() { return StorageManager::Instance().GetStorage<StorageCook>(); }
