// Offers that are always the same, and how players are judged by what they spend. The server's sales are not here.
#pragma once

#include "game/config/ItemTables.h"

struct SpecialOfferConfig {                          // the starter pack
    int Id = 0;                                      // 101 for men, 102 for women
    int ShopItemId = 0;
    std::vector<int> OpenType, OpenTypeParam;        // conditions, each with its value
    std::vector<int> RewardItemList, RewardItemCountList;
    std::string Icon;
    int OfferType = 0, IsOpen = 0, MaxBuyCount = 0, StartTime = 0, EndTime = 0, Duration = 0;   // not used
    std::string Group, Title, Desc, Discount, OriginPrice, CurPrice;   // not used
    ColumnList Columns() const;
};

struct BoostSpecialOfferConfig {                     // opens when a boost was used
    int Id = 0;
    std::string Name;                                // text key
    int ShopItemId = 0;
    int Duration = 0;                                // seconds
    BoostTypeEnum OriginalItem{};                    // the first row of a boost decides whether its offer opens
    int Position = 0;                                // among the rows of this boost
    int IsOpen = 0;
    std::string Discount;
    std::vector<int> RewardItemList, RewardItemCountList;
    std::vector<int> OpenType, OpenTypeParam;        // conditions, each with its value
    ColumnList Columns() const;
};

struct NewRovaConfig {                               // a pack of gems that brings them twice to new players
    int ShopItemId = 0;
    int LowLimit = 0, UpLimit = 0;                   // so many more, drawn, instead: when they differ in the first row
    int IsOpen = 1, Duration = 0;                    // not used
    ColumnList Columns() const;
};

struct CountryConfig {                               // where a guild may be at home
    int Id = 0;                                      // they are listed in this order
    std::string Country;                             // text key
    std::string CountryCode;
    ColumnList Columns() const;
};

struct CountryRFMConfig {                            // from where on a payment is recent, payments frequent, and their sum high
    int Id = 0;
    std::string CountryCode;                         // "ALL" for all that have no row
    float RFMModelRAverage = 0, RFMModelFAverage = 0, RFMModelMAverage = 0;   // days, payments a day, dollars
    ColumnList Columns() const;
};
