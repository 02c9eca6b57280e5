/*
 * Lists, for each record of offers, adverts, buffs, the wheel and the pumpkins, the members that
 * are stored with it.
 */
#include "game/save/StorageOffers.h"

// StorageCookSpecialOfferSale inherits this list, so a member added here is stored for both kinds
// of sale.
COLUMNS(StorageCookSale, BuyCount, LastPopTime, IsIgnoreOpenType)
COLUMNS(StorageStoreSaleItem, BuyCount, IsClaimCard, IsIgnoreOpenType, SpinRewardId, SpinReward, SpinRewardCount)
COLUMNS(StorageStoreSale, BuyInfo)
COLUMNS(StorageCookPromotion, WatchCount, LastEnergyWatchTime, LastWatchTime)
COLUMNS(StorageAdTask, TaskUserClass, WatchCnt, LastResetTime, LastWatchAdTime)
COLUMNS(StorageBuffItem, Level, BuffIds)
COLUMNS(StorageBuff, AllCounts, ChangeCounts, Items, MapWeight)
COLUMNS(StorageSpin, Id, Time, HaveFirst, IsOpenMode)
COLUMNS(StoragePumpkinReward, RewardId, RewardsSerialNumber, RewardCountSerial)
COLUMNS(StoragePumpkin, LastRefreshTime, Rewards, DiamondPerDay, RefreshDiamondDay, PumpkinPerDay)
