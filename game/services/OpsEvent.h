// What is reported to analytics about activities and sales.
#pragma once

#include <cstdint>
#include <string>

enum class OpsEventType {
    GameFeature, Collection, Challenge, Install, Retention, Sale, Poll, Recall, Endless, Announcement, WinStreak,
    OneTimePass, PiggyBank, CollectionRank, Halloween, CollectionThx, Xmas20191, Xmas20192, ChineseNewYear2020, StoreSale,
    LevelRush, Easter2020, MysteriousBox, VavorevPass,
};

enum class OpsEventAction {
    ShowIcon, PopMain, Play, ViewReward, PopReward, ClaimReward, PopHelp, PopRank, QuitPopup, QuitNo, QuitYes, Purchase,
    PopPurchaseSuccess, RefreshReward, RefreshConfirm, PopEventPromotion, PopLevelEntry, PopLevelPlay, PopAttemptBuy,
    PopEventEnd, PopFinalReward, UseEnergyPopup, UseEnergyYes, UseEnergyClose, RewardShare, RedeemPop, RedeemShortage,
    NewPhase, PopCoupon, ClaimCoupon, LevelRushProgress, LevelRushFailure, GoldenTicketClaimRewards, PopGoldenTicketPurchase,
    VavorevPassLevelUp,
};

struct OpsEvent {
    std::string eventId;                          // of the activity or sale
    OpsEventType eventType = OpsEventType::GameFeature;
    OpsEventAction eventAction = OpsEventAction::ShowIcon;
    bool isAuto = false;                          // the game opened it, not the player
    uint32_t round = 0;                           // how often the player has taken part; 0 where that is not counted
    std::string data1, data2;
};
