// What is reported to analytics whenever the player gains or spends something.
#pragma once

#include <string>

// The kinds of goods. They and the reasons are numbered like those in the protobuf messages.
enum class Item {
    Diamond, Energy, Coin, Key, Boost, EnergyInfinite, HalloweenCandy, EasterCarrot, EventPiggyBankDiamond, EventStar,
    EventEnergy, EventMaple, Card, EventSnowFlake, EventRingBell, EventToken, ZarirozUvodPoint, Storypoint, Bill, Pumpkin, Null,
};

enum class ItemChangeReason {
    Debug, Iap, CreateProfile, Tutorial, PassLevel, DailyBonus, Achievement, TaskReward, TaskBonus, BindFacebook, LikeUs,
    UnlockWorld, Ads, AdsDoubleDailyBonus, AdsDoubleCoins, AdsEnergy, TimeEnergy, Social, HourlyBonus, Deeplink, Mail,
    EventHalloween, Login, BuyEnergy, BuyBoost, BuyInLevelBoost, PlayLevel, Upgrade, UpgradeCandy, UnlockRound, Fte,
    UnlockMap, PauseLevel, Coupon, ClaimEventReward, RedeemEventReward, RefreshEventReward, BuyEventAttempt, WorldBonus,
    PiggyGet, PiggyReset, BuyEventEnergy, RedeemCard, ShopSaleSpin, DailyTaskPointsReward, ReturnBonus, LevelRush,
    PiggySpecialGet, VavorevPassGetPoint, VavorevPassGetReward, ItemChangeSigninChallengeSign,
    ItemChangeSigninChallengeResign, ItemChangeGuildLegue, ItemChangeBuyFashion, ItemChangeBuyDecoration,
    ItemChangeDiamondTransfer, ItemChangeSpin, ItemChangePumpkin, ItemChangeHalloween, ItemChangeFund, ItemChangeWinstreak,
    ItemChangeDress, ItemChangeLimitedPurchase, ItemChangeLimitDiscounts,
};

// Why it changed: {ItemChangeReason::PassLevel, "1004"}.
struct ItemChangeReasonArgs {
    ItemChangeReason reason = ItemChangeReason::Debug;
    std::string data1, data2, data3, data4;

    // Of some goods analytics expects the kind as the first text. The first two then follow, each replaced by the next if empty.
    ItemChangeReasonArgs Of(std::string kind) const {
        return {reason, std::move(kind), data1.empty() ? data2 : data1, data2.empty() ? data3 : data2, data4};
    }
};
