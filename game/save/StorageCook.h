// The player's progress: everything that the features of the game keep. Each changes its part in place.
//
// Times are milliseconds unless noted; a day is such a time divided by 86,400,000. Where a map's keys are strings, ids are decimal numbers.
#pragma once

#include "game/save/StorageActivity.h"
#include "game/save/StorageCurrency.h"
#include "game/save/StorageMaps.h"
#include "game/save/StorageOffers.h"
#include "game/save/StorageRole.h"
#include "game/save/StorageSocial.h"

struct StorageCook : StorageBase {
    StorageCook();
    ~StorageCook() override;
    ColumnList Columns() const override;

    // ---- Worlds, restaurants and levels
    StorageCookUpgrade UpgradeData;                  // what was reached in each restaurant
    Saved<int, Save::Now> LastWorldId;               // where the player was last
    Saved<int, Save::Now> MaxWorld;                  // highest unlocked
    Saved<int> LastLevel;                            // played last, events and map 99 aside; after a journey, the highest won there
    Saved<int> MaxLevel;                             // highest passed
    Saved<int> MaxUnlockRoundId;
    SavedList<std::string> ReunlockLevelIds;         // passed levels that are offered again
    SavedMap<std::string, int> WorldProgressReward;  // by world: the star reward claimed last
    Saved<int64_t> Map99BeginTime;                   // when the rotating restaurant's current period began, in seconds
    Saved<int> Map99ConfigId;                        // the restaurant whose kitchen it borrows
    Saved<bool> Map99Opened;                         // the player has entered it in this period
    Saved<int> ContinuousFailureNum;                 // levels begun since the last win, or since a boost was last recommended

    // ---- Guides and stories
    Saved<bool> PlayCG;                              // the opening film has been played
    SavedList<int> GuiderStepArray;                  // steps of the guides outside levels that are done
    SavedMap<std::string, bool, Save::Now> GameGuideData;   // by group of lessons in levels: done
    Saved<int> StoryPoint;
    StoragePlot PlotData;

    // ---- Energy
    Saved<int, Save::Now> Energy;
    Saved<int64_t> LastAddEnergyTime;                // when the current refill started
    Saved<int64_t> UnlimitedEnergyEndUTCTimeInSeconds;
    Saved<int64_t> UnheardEnergyEnd;                 // end of unlimited energy given before the server's time was known, in ms; 0: none
    Saved<int> UnlimitedEnergyTimeLeftInSeconds;     // the most that can be left, in case a clock was wrong
    Saved<int64_t> LapsedEnergyEndInSeconds;         // both for unlimited energy that ended before the player got more: the clock may have
    Saved<int> LapsedEnergyTimeLeftInSeconds;        // been ahead then
    Saved<int64_t> LastAcceptEnergyTime;             // when the player last accepted energy from a friend
    Saved<int> LastAcceptEnergyCount;                // how often on that day
    Saved<int64_t> LastLoginDate;                    // a player who returns after this time gets a letter with a gift

    // ---- Money
    SavedMap<std::string, StorageCookCoin, Save::Now> Coin;   // by "islandId_" + world
    StorageCookDiamond VavorevDiamond;
    StorageCookBill VavorevBill;
    Saved<int, Save::Now> Diamond;                   // diamonds of an older save, until they are merged into VavorevDiamond
    Saved<bool, Save::Now> MergedDiamond;
    StorageCookDiamond& Diamonds();                  // VavorevDiamond, merged first if needed
    static std::string CoinKey(int worldId);
    int CoinsOf(int worldId) const;
    Saved<int, Save::Now> FragmentCount;             // keys held
    Saved<int, Save::Now> TotalFragmentCount;        // keys ever found
    SavedMap<std::string, int> RewardsData;          // by reward: pieces collected towards a whole one
    SavedList<float> RechargedValues;                // prices paid for gems outside sales, and for gift bags
    Saved<int, Save::Now> LastRevenueUSDCent;
    Saved<int64_t, Save::Now> FirstRevenueTime;
    SavedMap<std::string, bool, Save::Now> PaidOrders;   // by transaction: whether the player has the goods

    // ---- Logins, bonuses, tasks and achievements
    Saved<int> LastLoginDay, ConsecutiveLoginDays;
    Saved<int> LastClaimDailyBonusDay;
    Saved<int> HourlyBonusLevel;
    Saved<int64_t> HourlyBonusTime;                  // when the next one is ready
    Saved<int> UnClaimedReturnBonusId;               // 0 for none
    Saved<uint64_t> LastClaimReturnBonusTime;        // by the server's clock
    Saved<bool> IsNewDailyTaskSystem;                // the three lists below are in use
    SavedList<std::string, Save::Now> LastTaskVavorevContent;   // "0" for an empty slot
    SavedList<bool> LastTaskVavorevRewardFetched;
    SavedList<int> LastTaskVavorevProgress;
    SavedList<int> FinishedGuideTaskIds;             // completed tasks that teach something
    Saved<int64_t> LastCreateDailyTaskTime;          // midnight of the day that the tasks belong to
    Saved<int64_t> LastTaskRefreshTime;
    Saved<bool> LastTaskBonusClaimed;                // bonus for completing all tasks of a day: game/spare/TaskBonus.h
    Saved<int> CurrentTaskBonusId, CurrentTaskBonusCount;
    Saved<int> CurrentActivation;                    // activity points of this week
    Saved<int64_t> LastRefreshActivationTime;        // midnight of that week's Monday
    SavedList<int> ClaimedActivationStage;
    SavedMap<std::string, StorageCookAchievement> AchievementProgress;
    StorageSpin SpinData;
    StoragePumpkin PumpkinData;

    // ---- Adverts and VIP
    SavedMap<std::string, int> AdVideoWatchCount;    // by placement, today
    SavedMap<std::string, int64_t> AdVideoWatchTime; // by placement, in seconds
    Saved<int64_t> AdResetTime;                      // the next midnight in UTC, in seconds
    Saved<int> AdSettingWatchCount;                  // not used: adverts between levels, today
    Saved<int> OpenStoreTimesWithoutPayment;
    Saved<int64_t> LastOpenRemoveAdsWindowTime;
    Saved<int> TodayOpenRemoveAdsWindowCount;
    Saved<int64_t> LastRemoveAdPopUpShowAdTime;      // when the first advert of the day was shown
    Saved<int> RemoveAdPopUpShowAdCount;             // adverts shown on that day; nothing reads it
    Saved<bool> IsVIP;
    Saved<bool, Save::Now> NoAdsBought;
    StorageAdTask AdTaskData;
    StorageBuff BuffData;

    // ---- Boosts, store and offers
    SavedMap<std::string, int, Save::Now> BoostsData;        // boosts held
    SavedMap<std::string, int> BoostsBuyData;                // how often they were bought for diamonds, or taken for free
    SavedMap<std::string, int> BoostsFromIpaData;            // bought for money
    SavedMap<std::string, StorageCookSale> SaleData;
    SavedMap<std::string, StorageCookSpecialOfferSale> SpecialOfferSaleData;
    SavedMap<std::string, int> SpecialOfferSaleDataGroupUser;   // by bundle: the group chosen for the player
    SavedMap<int, StorageStoreSale> StoreSaleData;           // by shop item; 0 for the packs for new chefs, which share a record
    Saved<bool> AlwaysNewStore;                              // belongs to the test group with the new store
    Saved<int, Save::Now> StarterPackBuyCount;
    Saved<int64_t, Save::Now> StarterPackBeginTime;          // 1 once it was shown
    Saved<int64_t, Save::Now> StarterPackLastPopTime;
    Saved<int> BoostSpecialOfferBoostId;
    SavedMap<int, int64_t> BoostSpecialOfferBuyTimeDic;      // by boost
    Saved<int64_t> BoostSpecialOfferEndTime;
    Saved<bool> BoostSpecialOfferCurBuyState;                // bought
    Saved<bool> BoostSpecialIsPopWindow;                     // shown
    Saved<std::string> LastBattlePassInfo;                   // "id,end time,1 if the player was told of its end"
    Saved<int> BuyBattlePassGift;                            // 1 after it was bought
    Saved<uint64_t> LastPopGiftDate;                         // by the server's clock

    // ---- Settings, friends and everything else
    Saved<bool> MusicClose, SoundEffectClose;
    Saved<bool, Save::Now> Privacy_agreed;
    Saved<std::string> ConfigScheme;                         // in lower case
    Saved<int64_t> FacebookLoginLastPopTime;
    StorageCookRateUs RateUsData;
    StorageCookLikeUs LikeUsData;
    SavedMap<std::string, StorageCookPromotion> PromotionDataNew;   // by application
    Saved<int64_t> LastPromotionPopTime;
    Saved<std::string> LastPromotionPopAppName;
    SavedList<int> ClientMailSet;                            // ids of the game's own letters that wait to be delivered
    Saved<bool> IsSentBeInvited;                             // the server knows that this invited player has come far enough
    SavedMap<std::string, int> InviteFriendRewards;                 // by invited player: the diamonds received for them
    SavedMap<std::string, int64_t, Save::Now> ReceivedPresents;     // by letter, friend or coupon: when received (game/economy/Presents.h)
    StorageGuild Guild;
    StorageGuildRank GuildRank;
    StorageRole RoleData;
    SavedMap<int, StorageFurnitureData> MapFurniture;        // by restaurant
    SavedMap<int, StorageCookReputationData> ReputationDate; // by restaurant
    StorageCookRevive ReviveData;
    StorageGallery Gallery;
    StorageCookActivity ActivityDataNew;
    SavedMap<std::string, StorageCookWinStreakNew> WinStreakNew;    // the newest is the last
    Saved<int64_t> NewRovaPopWindowTime;                            // when the new chef's offer last opened by itself
    SavedMap<int, bool> NewRovaBuyState;                            // by pack of that offer: bought

    // ---- Not used: kept so that no save loses them
    SavedList<int> LevelProgressArr, LastDailyTaskProgress;
    SavedList<int64_t> LastFinishTaskUTCTime;
    SavedMap<std::string, bool> WorldData, NewWorldBounds, InjectedData, BoostsGuideGiveData;
    SavedMap<std::string, int> ActivityHighScore, BuyBoostNum;
    Saved<std::string> LastDisplayId, MaxDisplayId, CurrentPromotionAppName, CurrentPromotionFromName, ResVersion;
    Saved<int> MaxBonusWorld, StoryIndex, VavorevSmile, RoleExp, RoleSilentExp, RoleLevel, VipClaimTimes;
    Saved<int> NewBeeTimeLeftInSeconds, FriendHelpLastDay, LeftWatchCount, TotalLoginDays;
    Saved<int> StarterPackSelectId, LastCreateDailyTaskGroup, UnclaimedBonusId, CurrentTaskBonusParam, CurrentTaskCoinsCount;
    Saved<int64_t> ReunlockExpireTime, LastWatchTime, LastClaimDailyTaskTime, CurrentTaskBonusUTCTime, AdEnterGameCoolDownTime;
    Saved<int64_t> NewRovaEndTime, VipBoughtTime, LastReceiveVipTime, BuyEnergyBundleBuyTime, BuyEnergyBundleBuyCount;
    Saved<bool> CurrentTaskRead, FacebookBindingRewardFetched, EmailBindRewarded, UnlockAssistant, ThankLetterRead;
};

// The save that is being played.
StorageCook& PlayerSave();
