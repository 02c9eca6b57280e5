// What the game has to say when the lobby appears, one thing after the other. There is a place for each; whose feature it is fills
// it, in a source file of his own:
//
//     CHECK_STEP(CheckDailyBonus) { return DailyBonusModel::Instance().CheckDailyBonus(); }
//
// True: something has opened, and the next one's turn comes when the player has closed it. False: there was nothing to say. An empty
// place is passed over; so is what throws, or says that it has opened something when nothing is there.
//
// Nobody is kept from playing by more than two things, see CheckChainModel: what is left comes the next time. So presents and lessons
// have their places before what wants something from the player. Of that he meets one thing at a time, three on a day, and none on the
// world map; who has spoken is asked last the next time, so that all get their turn however many there are.
#pragma once

#include <functional>

struct WorldGuideData;

// Days until an offer that has no end comes by itself again.
constexpr int OfferPause = 30;

enum class CheckPlace {
    // Requests that nobody waits for. All who share this place are asked.
    TheFirstCheck,
    // What is still owed to the player. CheckSeasonPrize is the place of all seasons: the first who answers true has the turn.
    CheckSeasonPrize, CheckEndWorldCallBack, CheckClientMail, CheckLevelFailedAd,
    // Guides that go on by themselves: they answer Rest()
    CheckRoundCompletedGuider, CheckHourlyBonusGuider, CheckCollectFragGuider,
    CheckCycleEnergy, CheckDressGuide, CheckDecorateGuide, CheckReUnlockLvGuider, CheckActivityButtonGuide,
    // Presents
    CheckReturnBonus, CheckDailyBonus, CheckSystemMail, CheckStory,
    // Guides into what is new
    CheckUnlockWorld, CheckNewUpgradeDrink, CheckGuildGuider, CheckLevel8Upgrade, CheckNewUpgradeDecoration2,
    CheckLevel7Upgrade, CheckItemStorGuider, CheckAchievementStartGuider,
    CheckSpin, CheckNewWorld, CheckOpenWinStreakNewResultUI, CheckMap99Guide, CheckDailyTask,
    // What wants something from the player. CheckSeasonNotice is shared in the same way, by what seasons tell once a day.
    CheckOpenUpgrade, CheckFailUpgrade, CheckNewEvent, CheckSeasonNotice, CheckBoostSpecialOffer,
    CheckBattlePassGift, CheckBattlePass, CheckAutoOpenChallenge,
    CheckStarterPack, CheckStoreGemDiscountGetCoupon, CheckGemDiscountNotice, CheckSaleBag, CheckFBLogin, CheckFacebookLike,
    CheckNewRova, CheckSpecialOfferSaleBag, CheckAutoOpenPiggyBank,
    CheckRateLikeBind, CheckGuildInvite, CheckShowAds, CheckPromotion, CheckOpenActivityFundUI, CheckOpenWinStreakNewOpenUI,
    Count,
};

class CheckAnswer {
public:
    CheckAnswer(bool shown) : shown(shown) {}

    // Nothing has opened, but what goes on must not be disturbed: the chain rests until some window closes.
    static CheckAnswer Rest();
    // Goes on after so many seconds, in which nothing can be tapped.
    static CheckAnswer After(float seconds, std::function<CheckAnswer()> then);
    // A guide, after the pause that the eye needs. One that is refused is passed over.
    static CheckAnswer Guide(const WorldGuideData& guide);

private:
    friend class CheckChainModel;
    friend class CheckSteps;
    bool shown = false, rests = false;
    float seconds = 0;
    std::function<CheckAnswer()> then;
};

class CheckSteps {
public:
    using Step = CheckAnswer (*)();
    struct Entry {
        Entry(CheckPlace place, Step step);
    };
    static CheckAnswer Ask(CheckPlace place);
    static bool Wants(CheckPlace place) { return place >= CheckPlace::CheckOpenUpgrade; }   // something from the player
    // As one of the day's three. Help after a lost level does not, nor the week's row, which he would meet only when he loses it;
    // adverts between two screens have limits of their own.
    static bool Counts(CheckPlace place) {
        return place >= CheckPlace::CheckNewEvent && place != CheckPlace::CheckShowAds && place != CheckPlace::CheckOpenWinStreakNewOpenUI;
    }
    // In place of the game's own, until the engine ends: for tests.
    static void Replace(CheckPlace place, std::function<CheckAnswer()> step);
};

// Numbered, since several seasons have a step at the same place.
#define CHECK_STEP(Place) CHECK_STEP_NUMBERED(Place, __COUNTER__)
#define CHECK_STEP_NUMBERED(Place, Number) CHECK_STEP_NAMED(Place, Number)
#define CHECK_STEP_NAMED(Place, Number)                                        \
    static CheckAnswer Step##Number();                                         \
    static const CheckSteps::Entry step##Number(CheckPlace::Place, Step##Number); \
    static CheckAnswer Step##Number()
