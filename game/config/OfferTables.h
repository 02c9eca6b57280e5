// Fixed offers, limits for classifying players by what they spend, and the countries of guilds. The server's sales are not here.
#pragma once

#include "game/config/ItemTables.h"

struct SpecialOfferConfig {                          // the present for the first payment
    int Id = 0;                                      // 101 for male characters, 102 for female ones
    int ShopItemId = 0;                              // older versions sold it
    std::vector<int> OpenType, OpenTypeParam;        // conditions for the shop's sales, each with its value
    std::vector<int> RewardItemList, RewardItemCountList;
    std::string Icon;                                // not used
    int OfferType = 0, IsOpen = 0, MaxBuyCount = 0, StartTime = 0, EndTime = 0, Duration = 0;   // not used
    std::string Group, Title, Desc, Discount, OriginPrice, CurPrice;   // not used
    ColumnList Columns() const;
};

struct BoostSpecialOfferConfig {                     // offered when the player has used up a boost
    int Id = 0;
    std::string Name;                                // text key
    int ShopItemId = 0;
    int Duration = 0;                                // seconds
    BoostTypeEnum OriginalItem{};                    // the boost; its first row decides whether the offer opens
    int Position = 0;                                // order among the rows of this boost
    int IsOpen = 0;
    std::string Discount;
    std::vector<int> RewardItemList, RewardItemCountList;
    std::vector<int> OpenType, OpenTypeParam;        // conditions, each with its value
    ColumnList Columns() const;
};

struct NewRovaConfig {                               // a pack of gems that gives new players twice as many
    int ShopItemId = 0;
    int LowLimit = 0, UpLimit = 0;                   // if they differ in the first row: a random bonus in this range instead
    int IsOpen = 1, Duration = 0;                    // not used
    ColumnList Columns() const;
};

struct CountryConfig {                               // a country that a guild can choose
    int Id = 0;                                      // countries are listed in this order
    std::string Country;                             // text key
    std::string CountryCode;
    ColumnList Columns() const;
};

struct CountryRFMConfig {                            // limits for recent payments, frequent payments and a high total
    int Id = 0;
    std::string CountryCode;                         // "ALL": for countries without a row
    float RFMModelRAverage = 0, RFMModelFAverage = 0, RFMModelMAverage = 0;   // days, payments a day, dollars
    ColumnList Columns() const;
};

struct OfferTables {
    std::vector<SpecialOfferConfig> SpecialOfferConfigs;
    std::vector<BoostSpecialOfferConfig> BoostSpecialOfferConfigs;
    std::vector<NewRovaConfig> NewRovaConfigs;
    OrderedMap<int, const NewRovaConfig*> NewRovaConfigsDic;      // by ShopItemId
    std::vector<CountryConfig> CountryConfigs;
    OrderedMap<std::string, CountryRFMConfig> CountryRfmMap;      // by country code, in capital letters
    CountryRFMConfig DefaultRFMConfig;
    void Read(TableReader& file);
};
