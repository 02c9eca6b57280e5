// What is reported to analytics about videos and purchases.
#pragma once

#include "engine/core/Columns.h"
#include "game/services/ItemChange.h"

// Describes videos and purchases as plain records that the reporting code fills in. Each of the
// two events joins what happened, a reason, and the goods with their amount; a purchase also
// carries a BIIAPExtra, which says where it was offered and which product it was. All enums count
// from 0, so a new value belongs at the end.
enum class MonetizationAdEventType {
    MonetizationEventRewardVideoDisplay, MonetizationEventRewardVideoNotDisplay, MonetizationEventRewardVideoDidReward,
    MonetizationEventInterstitialAdDisplay, MonetizationEventInterstitialAdNotDisplay, MonetizationEventBannerAdDisplay,
    MonetizationEventBannerAdNotDisplay,
};

enum class MonetizationAdEventReason {
    MonetizationEventReasonAdNone, MonetizationEventReasonAdConfigDisable, MonetizationEventReasonAdPaid,
    MonetizationEventReasonAdNewuserlevel, MonetizationEventReasonAdOverdisplay, MonetizationEventReasonAdCommonCooldown,
    MonetizationEventReasonAdSeperateCooldown, MonetizationEventReasonAdNofill, MonetizationEventReasonAdMysteryPower,
};

struct MonetizationAdEvent {
    MonetizationAdEventType monetizationEventType = MonetizationAdEventType::MonetizationEventRewardVideoDisplay;
    MonetizationAdEventReason reason = MonetizationAdEventReason::MonetizationEventReasonAdNone;
    // A plain int, so the compiler does not stop a MonetizationIAPEventPlacement cast to a number
    // from ending up here.
    int placement = 0;                            // see AdLogicManager
    Item rewardItemType = Item::Diamond;
    // 0 until set, while the item above starts as Diamond: a reward of 50 coins needs both fields
    // set.
    int64_t rewardAmount = 0;
    std::string data1, data2;
};

// Where in the game something was offered for money.
enum class MonetizationIAPEventPlacement {
    PlacementUnknown, PlacementLobbyShop, PlacementUpgradeVoziver, PlacementUpgradeCandy, PlacementLevelEntry,
    PlacementLevelIn, PlacementLevelFail, PlacementLevelBuyBigFood, PlacementLevelPause, PlacementEventBuyCard,
    PlacementBoostRecommend, PlacementLobbyDiamondIndicator, PlacementUpgradeDiamondIndicator, PlacementBuyEnergy,
    PlacementBuyEnergyNoDie, PlacementPiggyBank, PlacementStarterPack, PlacementSale, PlacementShopSaleDoubleGemsIcon,
    PlacementShopSaleSaleDoubleGemsNotice, PlacementShopSaleBuyTwoGetOneFreeGemsIcon,
    PlacementShopSaleBuyTwoGetOneFreeGemsNotice, PlacementShopSaleBuyTwoGetOneFreeGemsCoupon, PlacementShopSaleBogoHalfIcon,
    PlacementShopSaleBogoHalfNotice, PlacementShopSaleBogoHalfCoupon, PlacementShopSaleSpinIcon, PlacementShopSaleSpinNotice,
    PlacementShopSaleSpinCoupon, PlacementSaleSegmentation, PlacementGoldenTicketEaster2020, PlacementRemoveAds,
    PlacementBoostSpecialOffer, PlacementNewRova, PlacementInfinityEnergyBundle, PlacementFailBundle,
    PlacementGalleryTokenBundle, PlacementVavorevPass, PlacementVavorevPassLevelBundle, PlacementSigninChallenge,
};

// What led the player to a purchase.
struct BIIAPExtra {
    MonetizationIAPEventPlacement placement = MonetizationIAPEventPlacement::PlacementUnknown;
    std::string data1, data2, data3;
    std::string productId, transactionId;
    // The field names are listed by hand in MonetizationEvents.cpp; a field added above must be
    // added there too, or it is left out of the columns.
    ColumnList Columns() const;
};

// Display is 3 although it comes before a Click, 0, on the screen: the numbers give no order in
// time.
enum class MonetizationIAPEventType { Click, Success, NotSuccess, Display };
enum class MonetizationIAPEventReason { None, Cancel, Fail };

struct MonetizationIAPEvent {
    MonetizationIAPEventType eventType = MonetizationIAPEventType::Click;
    MonetizationIAPEventReason reason = MonetizationIAPEventReason::None;
    Item rewardItemType = Item::Diamond;
    int64_t rewardAmount = 0;
    // Held by value, so later changes to the record it was copied from do not reach this event.
    BIIAPExtra extra;
};
