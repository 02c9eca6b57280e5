// The windows and guides that come when the lobby appears, one after the other. Each has a place, which its feature fills in a source file
// of its own:
//
//     CHECK_STEP(CheckDailyBonus) { return DailyBonusModel::Instance().CheckDailyBonus(); }
//
// True: something has opened, and the next step runs when the player has closed it. False: there was nothing to show. Empty places are
// skipped, and so are steps that throw, or return true without having opened anything.
//
// All steps run each time, in the order of their places; one that shouldn't come again so soon must remember that itself. Several steps can
// share TheFirstCheck, CheckSeasonPrize and CheckSeasonNotice; they take turns.
#pragma once

#include <functional>
#include <vector>

struct WorldGuideData;

enum class CheckPlace {
    // Requests that nobody waits for
    TheFirstCheck,
    // What is still owed to the player
    CheckSeasonPrize, CheckEndWorldCallBack, CheckClientMail, CheckLevelFailedAd,
    // Guides that go on by themselves: they return Rest()
    CheckRoundCompletedGuider, CheckHourlyBonusGuider, CheckCollectFragGuider,
    CheckCycleEnergy, CheckDressGuide, CheckDecorateGuide, CheckReUnlockLvGuider,
    // Notices of seasons, and then guides to their buttons
    CheckSeasonNotice, CheckActivityButtonGuide,
    // Presents, news and offers
    CheckBoostSpecialOffer, CheckReturnBonus, CheckNewEvent, CheckBattlePassGift, CheckDailyBonus, CheckBattlePass,
    CheckAutoOpenChallenge, CheckStarterPack, CheckStoreGemDiscountGetCoupon, CheckGemDiscountNotice, CheckSaleBag, CheckFBLogin,
    CheckFacebookLike, CheckRateLikeBind, CheckGuildInvite, CheckShowAds, CheckPromotion, CheckSystemMail,
    // The story, and guides into what is new
    CheckStory, CheckUnlockWorld, CheckNewUpgradeDrink, CheckGuildGuider, CheckLevel8Upgrade, CheckNewUpgradeDecoration2,
    CheckOpenUpgrade, CheckFailUpgrade, CheckUnlockMap, CheckSpin, CheckNewWorld,
    // What can wait
    CheckOpenActivityFundUI, CheckOpenWinStreakNewResultUI, CheckOpenWinStreakNewOpenUI, CheckMap99Guide, CheckDailyTask,
    Count,
};

class CheckAnswer {
public:
    CheckAnswer(bool shown) : shown(shown) {}

    // Nothing has opened, but something is going on that must not be disturbed: the chain rests until a window closes or a guide is over.
    static CheckAnswer Rest();
    // Something has opened, and there may be more of its kind: this place is asked again.
    static CheckAnswer More();
    // Calls `then` after `seconds`, during which nothing can be tapped. If something else opens meanwhile, asks this place again.
    static CheckAnswer After(float seconds, std::function<CheckAnswer()> then);
    // Shows a guide after a short pause. If it can't be shown, the chain goes on.
    static CheckAnswer Guide(const WorldGuideData& guide);

private:
    friend class CheckChainModel;
    friend class CheckSteps;
    bool shown = false, rests = false, more = false;
    float seconds = 0;
    std::function<CheckAnswer()> then;
};

class CheckSteps {
public:
    using Step = std::function<CheckAnswer()>;
    struct Entry {
        Entry(CheckPlace place, Step step);
    };
    // Runs the steps that share the place, from number `next` on, until one has something to show. `next` is 0 again when all have run.
    static CheckAnswer Run(CheckPlace place, size_t& next);
    static CheckAnswer Run(CheckPlace place);        // from the first one on
    // For tests: replaces the game's own steps until the engine ends.
    static void Replace(CheckPlace place, std::vector<Step> steps);
};

// Numbered, since several seasons have a step at the same place.
#define CHECK_STEP(Place) CHECK_STEP_NUMBERED(Place, __COUNTER__)
#define CHECK_STEP_NUMBERED(Place, Number) CHECK_STEP_NAMED(Place, Number)
#define CHECK_STEP_NAMED(Place, Number)                                        \
    static CheckAnswer Step##Number();                                         \
    static const CheckSteps::Entry step##Number(CheckPlace::Place, Step##Number); \
    static CheckAnswer Step##Number()
