// What the game has to say when the lobby appears, one thing after the other. There is a place for each; whose feature it is fills
// it, in a source file of his own:
//
//     CHECK_STEP(CheckDailyBonus) { return DailyBonusModel::Instance().CheckDailyBonus(); }
//
// True: something has opened, and the next one's turn comes when the player has closed it. False: there was nothing to say. An empty
// place is passed over; so is what throws, or says that it has opened something when nothing is there.
//
// All are asked each time, in the order of their places. Who is not to come again so soon remembers that himself. TheFirstCheck,
// CheckSeasonPrize and CheckSeasonNotice can be filled by many: then each of them has a turn of its own.
#pragma once

#include <functional>
#include <vector>

struct WorldGuideData;

enum class CheckPlace {
    // Requests that nobody waits for
    TheFirstCheck,
    // What is still owed to the player
    CheckSeasonPrize, CheckEndWorldCallBack, CheckClientMail, CheckLevelFailedAd,
    // Guides that go on by themselves: they answer Rest()
    CheckRoundCompletedGuider, CheckHourlyBonusGuider, CheckCollectFragGuider,
    CheckCycleEnergy, CheckDressGuide, CheckDecorateGuide, CheckReUnlockLvGuider,
    // That a season runs, and then the way there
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

    // Nothing has opened, but what goes on must not be disturbed: the chain rests until some window closes.
    static CheckAnswer Rest();
    // Something has opened, and there may be more of its kind: it is this place's turn again.
    static CheckAnswer More();
    // Goes on after so many seconds, in which nothing can be tapped.
    static CheckAnswer After(float seconds, std::function<CheckAnswer()> then);
    // A guide, after the pause that the eye needs. One that is refused is passed over.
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
    // Of those who share the place, from number `turn` on, until one has something to say. It is 0 again when all have been asked.
    static CheckAnswer Ask(CheckPlace place, size_t& turn);
    static CheckAnswer Ask(CheckPlace place);        // from the first one on
    // In place of the game's own, until the engine ends: for tests.
    static void Replace(CheckPlace place, std::vector<Step> steps);
};

// Numbered, since several seasons have a step at the same place.
#define CHECK_STEP(Place) CHECK_STEP_NUMBERED(Place, __COUNTER__)
#define CHECK_STEP_NUMBERED(Place, Number) CHECK_STEP_NAMED(Place, Number)
#define CHECK_STEP_NAMED(Place, Number)                                        \
    static CheckAnswer Step##Number();                                         \
    static const CheckSteps::Entry step##Number(CheckPlace::Place, Step##Number); \
    static CheckAnswer Step##Number()
