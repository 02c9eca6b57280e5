#include "game/config/OfferTables.h"

#include "engine/core/Ascii.h"
#include "game/config/TableChecks.h"

COLUMNS(SpecialOfferConfig, Id, ShopItemId, MaxBuyCount, Duration, CurPrice, OpenType, OpenTypeParam, RewardItemList,
        RewardItemCountList, Icon, OfferType, IsOpen, StartTime, EndTime, Group, Title, Desc, Discount, OriginPrice)
COLUMNS(BoostSpecialOfferConfig, Id, Name, ShopItemId, Duration, OriginalItem, Position, IsOpen, Discount, RewardItemList,
        RewardItemCountList, OpenType, OpenTypeParam)
COLUMNS(NewRovaConfig, ShopItemId, LowLimit, UpLimit, IsOpen, Duration)
COLUMNS(CountryConfig, Id, Country, CountryCode)
COLUMNS(CountryRFMConfig, Id, CountryCode, RFMModelRAverage, RFMModelFAverage, RFMModelMAverage)

void OfferTables::Read(TableReader& file) {
    file.Table("specialofferconfig", SpecialOfferConfigs);
    CheckConditions(file, "specialofferconfig", SpecialOfferConfigs);
    CheckPairs(file, "specialofferconfig", SpecialOfferConfigs, &SpecialOfferConfig::RewardItemList, &SpecialOfferConfig::RewardItemCountList);
    file.Table("boostspecialoffer", BoostSpecialOfferConfigs);
    CheckConditions(file, "boostspecialoffer", BoostSpecialOfferConfigs);
    CheckPairs(file, "boostspecialoffer", BoostSpecialOfferConfigs, &BoostSpecialOfferConfig::RewardItemList,
               &BoostSpecialOfferConfig::RewardItemCountList);
    file.Table("newchef", NewRovaConfigs);
    file.Index("newchef", NewRovaConfigs, &NewRovaConfig::ShopItemId, NewRovaConfigsDic);
    file.Table("country", CountryConfigs);
    std::ranges::stable_sort(CountryConfigs, {}, &CountryConfig::Id);
    std::vector<CountryRFMConfig> countries;
    file.Table("countryrfmconfig", countries);
    if (countries.empty()) file.Fail("countryrfmconfig is empty");
    else DefaultRFMConfig = countries.front();
    for (const CountryRFMConfig& row : countries) {
        std::string code = UpperCase(row.CountryCode);
        if (!CountryRfmMap.Find(code)) CountryRfmMap[code] = row;
        if (code == "ALL") DefaultRFMConfig = row;
    }
}
