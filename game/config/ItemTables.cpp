/*
 * Loads what can be owned, bought and exchanged, and answers small questions about rewards. Read
 * fills each table before it checks or indexes it, because the lookup maps for the shop and the
 * exchange point at rows of the vectors. Those vectors must therefore not grow or be reordered
 * afterwards. The static helpers go through GameConfigManager, so they need its tables to be
 * loaded.
 */
#include "game/config/ItemTables.h"

#include "game/config/GameConfigManager.h"
#include "game/config/Rewards.h"
#include "game/config/TableChecks.h"

COLUMNS(RewardsConfig, Id, Type, BoostId, DressId, Name, ItemName, StoredAs(ItemDescription, "ItemDescribtion"), Image, AtlasPath,
        FlyImage, ConvertRewards, ConvertQuantity, BigImage)
COLUMNS(ShopConfig, Id, Name, Amount, Price, Discount, Product_Id, Best_Deal, ProductType, PurchaseType, Image, Description,
        Product_Id_IOS, Gems)
COLUMNS(BundleConfig, BundleId, Name, Description, ShopItemId, Icon, Image, BundleItemList, BundleItemCountList)
COLUMNS(UtilityItemStore, id, purchaseID, purchaseNum, price1ID, price1Num, price2ID, price2Num)
COLUMNS(UtilityExchange, id, costItemID, exchangeItemID, factor1, factor2, factor3)
COLUMNS(ClientMailConfig, id, rewardId, rewardNumber, Desc)

bool RewardsConfig::IsType(int rewardId, RewardType rewardType) {
    // An unknown id has no type, so the answer is false for every rewardType.
    const RewardsConfig* reward = GameConfigManager::Instance().GetReward(rewardId);
    return reward && reward->Type == rewardType;
}

std::string RewardsConfig::ParseRewardNumText(const RewardsConfig* rewardsConfig, int num) {
    return rewardsConfig ? CommonUtils::GetRewardNumText(rewardsConfig->Id, num) : "";
}

std::string RewardsConfig::ParseRewardNumText(int rewardsConfigIndex, int num) {
    const std::vector<RewardsConfig>& rewards = GameConfigManager::Instance().RewardsConfigs;
    // The index is a position from 0, not a reward's Id. Negative ones and those past the end give
    // an empty text.
    if (rewardsConfigIndex < 0 || rewardsConfigIndex >= std::ssize(rewards)) return "";
    return ParseRewardNumText(&rewards[static_cast<size_t>(rewardsConfigIndex)], num);
}

void ItemTables::Read(TableReader& file) {
    file.Table("rewards", RewardsConfigs);
    // ConvertRewards names rows of this same table, so the check has to wait until all rewards are
    // read.
    CheckParts(file, "reward", RewardsConfigs, &RewardsConfig::Id, [](const RewardsConfig& row) { return row.ConvertRewards; });
    file.Table("shop", ShopConfigs);
    file.Index("shop", ShopConfigs, &ShopConfig::Id, ShopConfigsDic);
    file.Table("bundle", BundleConfigs);
    CheckPairs(file, "bundle", BundleConfigs, &BundleConfig::BundleItemList, &BundleConfig::BundleItemCountList);
    file.Table("utilityitemstore", utilityItemStore);
    // The first price is required; a price2Num of 0 passes, since it means that there is no second
    // price.
    for (const UtilityItemStore& row : utilityItemStore)
        if (row.price1ID < 1 || row.price1Num < 1 || row.price2Num < 0) file.Fail(fmt::format("utilityitemstore: {} has no price", row.id));
    file.Table("utilityexchange", utilityExchange);
    for (const UtilityExchange& row : utilityExchange) {
        // The factors are a price and two rising thresholds: 2, 10, 50 passes, but 2, 50, 10 fails
        // because the 50 % step would start before the 75 % step.
        if (row.factor1 <= 0 || row.factor2 < 0 || row.factor3 < row.factor2) file.Fail(fmt::format("utilityexchange: {} has invalid factors", row.exchangeItemID));
        // If two rows exchange the same item, the later one wins.
        utilityExchangeMap[row.exchangeItemID] = &row;
    }
    std::vector<ClientMailConfig> mails;
    file.Table("clientmail", mails);
    // The rows are moved out, so mails holds nothing useful after this loop.
    for (ClientMailConfig& row : mails) ClientMailConfigs[row.id] = std::move(row);
}
