// What the player can own, buy and exchange. Wherever a table names a reward, that is the Id of a RewardsConfig.
#pragma once

#include "engine/core/Columns.h"

class TableReader;

enum class RewardType {
    Diamond = 1, Coin, Energy, EnergyUnlimited, Boost, Bill, StoryPointKey, DressPart, BattlePass, DressSuit,
    Fragment,                                        // a piece; enough of them are converted
};

enum class BoostTypeEnum {
    E_None, E_SuperCook, E_DoubleProfit, E_InstantCook, E_AddCustomer, E_AddTime, E_SmallFood, E_Candy, E_Resurgence, E_AddComboTime,
    E_MysticalFood, E_Skates, E_GetMoreChance, E_GetMoreCustomerAndTime,
};

struct RewardsConfig {
    int Id = 0;                                      // 200 + n: the coins of world n
    RewardType Type{};
    BoostTypeEnum BoostId{};                         // for Boost
    int DressId = 0;                                 // for DressPart and DressSuit
    std::string Name;                                // "coin_2": the world is read from it
    std::string ItemName, ItemDescription;           // text keys
    std::string Image, AtlasPath, FlyImage;          // its icon, and the one that flies to the currency bar
    std::vector<int> ConvertRewards;                 // what fragments turn into; a second one is for female characters
    int ConvertQuantity = 0;
    std::string BigImage;                            // not used
    ColumnList Columns() const;

    static bool IsType(int rewardId, RewardType rewardType);
    // The amount as players read it; unlimited energy is a time. Empty if there is no such reward.
    static std::string ParseRewardNumText(const RewardsConfig* rewardsConfig, int num);
    static std::string ParseRewardNumText(int rewardsConfigIndex, int num);   // by index in the table
};

// Decides what the player gets for a paid product.
enum class ShopProductType {
    Diamonds, SaleDiamonds = 2, GiftBag, CountedPack, SaleBundle, PiggyBank, SpecialOffer, RemoveAds, GoldenCoupon, BoostOffer = 10,
    Revive = 14, LevelTime, LevelTimeAndMore, UnlimitedEnergy, PassCoins, PassGift, PassTicket, Fund, DailyPack, Discount, VIP,
};

struct ShopConfig {
    int Id = 0;                                      // 99: removes adverts
    std::string Name;                                // text key
    int Amount = 0;
    float Price = 0;                                 // in dollars
    float Discount = 0;                              // 0.2: 20 % more diamonds
    std::string Product_Id;                          // its id in the platform's store
    float Best_Deal = 0;                             // 1 best, 2 most popular
    ShopProductType ProductType{};
    int PurchaseType = 0;                            // 0 can be bought again and again, 1 once, 2 is a subscription
    std::string Image;                               // in "StoreAtlas/StoreAtlas"
    std::string Description, Product_Id_IOS, Gems;   // not used
    ColumnList Columns() const;
};

struct BundleConfig {                                // a gift bag
    int BundleId = 0;
    std::string Name, Description;                   // text keys; Description is not used
    int ShopItemId = 0;                              // the ShopConfig that sells it
    std::string Icon;                                // in "StoreAtlas/StoreAtlas"
    std::string Image;                               // not used
    std::vector<int> BundleItemList;                 // rewards, diamonds first
    std::vector<int> BundleItemCountList;
    ColumnList Columns() const;
};

struct UtilityItemStore {                            // an item sold for other items
    int id = 0;
    int purchaseID = 0, purchaseNum = 0;
    int price1ID = 0, price1Num = 0;
    int price2ID = 0, price2Num = 0;                 // a second price, paid as well; 0 if there is none
    ColumnList Columns() const;
};

struct UtilityExchange {                             // missing items for diamonds
    int id = 0;
    int costItemID = 0, exchangeItemID = 0;
    float factor1 = 0;                               // price of one
    float factor2 = 0, factor3 = 0;                  // above these amounts an item costs 75 %, and 50 %
    ColumnList Columns() const;
};

struct ClientMailConfig {                            // a mail from the game itself
    int id = 0;                                      // 1: "come back"
    std::optional<std::vector<int>> rewardId, rewardNumber;   // the mail is only sent if both have the same length
    std::string Desc;                                // text key
    ColumnList Columns() const;
};

struct ItemTables {
    std::vector<RewardsConfig> RewardsConfigs;
    std::vector<ShopConfig> ShopConfigs;
    OrderedMap<int, const ShopConfig*> ShopConfigsDic;
    std::vector<BundleConfig> BundleConfigs;
    std::vector<UtilityItemStore> utilityItemStore;
    std::vector<UtilityExchange> utilityExchange;
    OrderedMap<int, const UtilityExchange*> utilityExchangeMap;   // by exchangeItemID
    OrderedMap<int, ClientMailConfig> ClientMailConfigs;
    void Read(TableReader& file);
};
