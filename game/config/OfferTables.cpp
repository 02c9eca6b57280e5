#include "game/config/OfferTables.h"

COLUMNS(SpecialOfferConfig, Id, ShopItemId, MaxBuyCount, Duration, CurPrice, OpenType, OpenTypeParam, RewardItemList,
        RewardItemCountList, Icon, OfferType, IsOpen, StartTime, EndTime, Group, Title, Desc, Discount, OriginPrice)
COLUMNS(BoostSpecialOfferConfig, Id, Name, ShopItemId, Duration, OriginalItem, Position, IsOpen, Discount, RewardItemList,
        RewardItemCountList, OpenType, OpenTypeParam)
COLUMNS(NewRovaConfig, ShopItemId, LowLimit, UpLimit, IsOpen, Duration)
COLUMNS(CountryConfig, Id, Country, CountryCode)
COLUMNS(CountryRFMConfig, Id, CountryCode, RFMModelRAverage, RFMModelFAverage, RFMModelMAverage)
