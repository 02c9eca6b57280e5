// What happens to the price of a tournament game that isn't finished, and who gets the prize.
#include "game/activity/challenge/endless/EndlessActivityEnergyModel.h"
#include "game/activity/challenge/endless/EndlessActivityModel.h"
#include "game/activity/challenge/endless/EndlessWindows.h"
#include "game/activity/challenge/endless/RankingModel.h"
#include "game/config/MapTables.h"
#include "game/config/activity/EndlessActivityConfigManager.h"
#include "game/core/EventManager.h"
#include "game/economy/Arriving.h"
#include "game/economy/DiamondModel.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageChallenges.h"
#include "game/save/StorageManager.h"
#include "tests/game/activity/SeasonFixture.h"

namespace {

struct TournamentPaymentTest : SeasonFixture {
    void SetUp() override {
        SeasonFixture::SetUp();
        Files::MakeFolders(folder + "/seasons/activities");
        Files::Replace(folder + "/seasons/activities/shift.json", R"({"type":"OPS_EVENT_TYPE_ENDLESS","run":86400,"reward":3600,"pause":3600,"config":{
            "activityconfig":[{"FreetimeMax":1,"ResetCD":240,"BuyDiamond":5,"RankReward1":"101,20"}], "level":[{"ActivityLevelId":1,"UnlockStatusLevelId":1046,"MapId":"1"}],
            "timeline":[], "activityupgrade":[]}})");
        Load();
        ASSERT_TRUE(Tournament().IsActivityOpened());
        DiamondModel::Instance().SetDiamondNumber(12);
    }
    static EndlessActivityModel& Tournament() { return EndlessActivityModel::Instance(); }
    static int FreeGames() { return Tournament().GetStorageActivityData().FreeGameCount; }
    static void AwaitPrize() {
        Tournament().RequestRankingListReward();
        std::optional<EndlessActivityModel::Prize> prize;
        Await([&] { return (prize = Tournament().TakePrize()).has_value(); });
    }
    static void Begin() {
        LevelCollection level;
        Tournament().Play({}, FreeGames() == 0);     // the kitchen doesn't exist here, but the player has agreed to pay
        ASSERT_TRUE(Tournament().Pay(level));
    }
    static void ChooseSave(const std::string& save) {   // as the player does on the title screen
        ASSERT_TRUE(StorageManager::Instance().Replace(save, 1));
        EventManager::Instance().Raise(ProfileReplacedEvent{});
    }
};

TEST_F(TournamentPaymentTest, GoesBackToTheSaveAndTheTournamentThatPaid) {
    EXPECT_EQ(FreeGames(), 1);
    SetTime(noon + 60'000);
    Begin();
    EXPECT_EQ(FreeGames(), 0);
    EXPECT_EQ(EndlessActivityEnergyModel::Instance().LeftAutoAddEnergyTime(), 240 * 60'000) << "the wait for the next free game begins now";
    Tournament().GiveBackUnplayed();
    Tournament().GiveBackUnplayed();
    EXPECT_EQ(FreeGames(), 1);

    Tournament().GetStorageActivityData().FreeGameCount = 0;
    std::string before = StorageManager::Instance().ToJson();
    Begin();
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 7);
    std::string paid = StorageManager::Instance().ToJson();
    for (const std::string& save : {before, paid}) {
        ChooseSave(save);
        Tournament().GiveBackUnplayed();
        EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 12) << (save == paid ? "this one has paid" : "this one has not");
    }

    std::string last = Tournament().ActivityId();
    auto begin = [&](int free) {
        ChooseSave(before);
        Tournament().GetStorageActivityData().FreeGameCount = free;
        Begin();
        return StorageManager::Instance().ToJson();
    };
    std::string withGems = begin(0), withFreeGame = begin(1);
    SetTime(noon + day + day / 4);
    Load();
    ASSERT_NE(Tournament().ActivityId(), last);
    for (const std::string& save : {withGems, withFreeGame}) {
        ChooseSave(save);
        Tournament().GiveBackUnplayed();
        EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 12) << "gems must be given back even after the tournament's end";
        EXPECT_EQ(FreeGames(), 1) << "the next tournament must begin with the usual number";
    }
}

// A free game has come back since.
TEST_F(TournamentPaymentTest, WhoeverHasAgreedToPayPaysGems) {
    for (auto [diamonds, after] : {std::pair(12, 7), std::pair(4, 4)}) {
        DiamondModel::Instance().SetDiamondNumber(diamonds);
        LevelCollection level;
        Tournament().Play({}, true);
        EXPECT_EQ(Tournament().Pay(level), after < diamonds) << "nobody plays who can't pay any more";
        EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), after);
        EXPECT_EQ(FreeGames(), 1);
    }
}

TEST_F(TournamentPaymentTest, ThePrizeIsNotPaidToAnotherSave) {
    std::string other = StorageManager::Instance().ToJson();
    Tournament().GetStorageActivityData().MaxScoreDetail.Set("0", 700);
    SetTime(noon + day + 60'000);                    // the tournament is over, and its ranking is requested
    ChooseSave(other);
    for (int answers = 0; answers < 3;) {            // until the score has reached the server, and its answers have come
        bool answered = false;
        RankingModel::Instance().RequestActivityRankingListFromServer(Tournament().ActivityId(), [&](bool) { answered = true; });
        Await([&] { return answered; });
        const RankingModel::Ranking* ranking = RankingModel::Instance().Find(Tournament().ActivityId());
        answers += ranking && ranking->Me;
    }
    EXPECT_FALSE(Tournament().TakePrize());
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 12);
    AwaitPrize();
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 32);
}

// The server's clock was ahead: the player, who had no score yet, was refused a prize.
TEST_F(TournamentPaymentTest, AFirstGameAfterAnEarlyEndStillWins) {
    SetTime(noon + day + 60'000);
    Tournament().UpdateState();
    Await([] { return !Tournament().IsActivityInReward(); });
    SetTime(noon + 60'000);
    Tournament().UpdateState();
    Begin();
    LevelCollection level;
    level.CopyConfig = std::make_shared<CopyConfig>();
    level.LevelResult = std::make_shared<LevelResult>(level);
    level.LevelResult->CurrentScore = 700;
    Tournament().OnGameWin(level);
    SetTime(noon + day + 60'000);
    AwaitPrize();
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 32);
}

// The player has not been shown them yet, and never will be.
TEST_F(TournamentPaymentTest, UnseenBowlsDontLowerTheBalanceOfAnotherSave) {
    const std::string other = StorageManager::Instance().ToJson();
    EndlessActivityConfig rules = *Tournament().GetActivityConfig();
    rules.DailyReward1 = "101,3";
    EndlessActivityConfigManager::Instance().EndlessActivityConfigs = {rules};
    Tournament().OpenDailyBoxes();
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 15);
    EXPECT_EQ(ShownBalance(DiamondReward), 12);
    ChooseSave(other);
    EXPECT_EQ(ShownBalance(DiamondReward), 12);
}

// Whatever a season puts into them.
TEST_F(TournamentPaymentTest, OpenedBowlsCanBeCollected) {
    EndlessActivityConfig rules = *Tournament().GetActivityConfig();
    rules.DailyReward1 = "1,1#2,1#3,1#6,1#9,1#101,2#200,100#601,2";
    rules.DailyReward2 = "101,2#200,100#601,2";
    rules.DailyReward3 = "801,5";                    // coins of the pass, while none runs
    EndlessActivityConfigManager::Instance().EndlessActivityConfigs = {rules};
    for (const std::vector<int>& boxes : std::vector<std::vector<int>>{{1, 2, 3}, {3}}) {
        bool done = false;
        EndlessWindows::ShowOpenedBowls(boxes, [&] { done = true; });
        Play(1 + 0.5f * static_cast<float>(boxes.size()) + 0.1f);
        if (boxes.size() > 1) Pictures("noodle-bowls");
        EXPECT_FALSE(done);
        Tap("EndlessDailyBox/Button");
        Play(3);
        EXPECT_TRUE(done);
    }
    EndlessWindows::ShowOpenedBowls({1, 2}, [] {});
    Play(0.5f);
    Tap("EndlessDailyBox/Button");
    Play(0.4f);
    for (Node* bowl : At("EndlessDailyBox/Content").Children())
        EXPECT_TRUE(bowl->Find("Goods")->Active()) << "what has flown off would appear once more";
}

}  // namespace
