/*
 * Climbs a ladder of rewarded videos, first through its model and then through its window, with
 * fake adverts. A video gives its present and starts a wait, and the server's clock is moved on by
 * that wait before the next one. Once the top is reached, a new ladder comes only after the day
 * has passed and TryResetTask is called. The window tests play short spans to catch the moments
 * while a present is flying.
 */
#include "game/meta/bonus/WatchVideoTaskModel.h"

#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/economy/TopUIController.h"
#include "tests/game/ads/FakeAdverts.h"
#include "tests/game/meta/MetaFixture.h"

namespace {

struct WatchVideoTest : MetaFixture {
    WatchVideoTest() { FakeAdverts::Use(); }
    WatchVideoTaskModel& ladder = WatchVideoTaskModel::Instance();
};

TEST_F(WatchVideoTest, EachVideoBringsTheNextPresentUntilTheTop) {
    ladder.TryResetTask();
    size_t steps = ladder.Steps().size();
    ASSERT_GT(steps, 3u);
    for (size_t step = 0; step < steps; ++step) {
        EXPECT_TRUE(ladder.CanWatchAd()) << step;
        EXPECT_TRUE(ladder.TryShowRewardAd(RewardedVideoPositionEnum::E_MainScene, {}));
        Frames(2);
        EXPECT_TRUE(ladder.Steps()[step].received) << "the reward must be given even without a window";
        EXPECT_FALSE(ladder.TryShowRewardAd(RewardedVideoPositionEnum::E_MainScene, {})) << "the next video must wait";
        // The wait is in seconds and Pass takes milliseconds; the 64-bit factor keeps the product
        // from overflowing an int.
        Pass(ladder.GetWaitLeftSecond() * int64_t{1000});
    }
    // On the same day a reset must leave the finished ladder as it is.
    ladder.TryResetTask();
    EXPECT_TRUE(ladder.IsAdAllWatched());
    EXPECT_GT(ladder.GetResetLeftTime(), 0);
    Pass(day);
    ladder.TryResetTask();
    EXPECT_TRUE(ladder.CanWatchAd()) << "a new ladder";
}

TEST_F(WatchVideoTest, AClockThatWasAheadDoesNotDelayTheNextLadder) {
    ladder.TryResetTask();
    ladder.DebugFullTask();
    // If the next ladder were counted from this time, the player would wait 900 days for it. One
    // day must be enough.
    PlayerSave().AdTaskData.LastWatchAdTime = Clock::Instance().UtcNow() + 900 * day;
    ladder.TryResetTask();
    EXPECT_GT(ladder.GetResetLeftTime(), 0);
    Pass(day);
    ladder.TryResetTask();
    EXPECT_TRUE(ladder.CanWatchAd());
}

TEST_F(WatchVideoTest, TheWindowShowsTheLadder) {
    UIManager::Instance().OpenWindow("Common/WatchVideoUI", UIWindowType::Normal);
    Play(1);
    Pictures("watchvideo");
    Tap("WatchVideoUI/__Panel/WatchButton");
    Frames(3);
    EXPECT_TRUE(ladder.Steps()[0].received);
    EXPECT_TRUE(CanTap("WatchVideoUI/__Panel/CloseButton")) << "the present is still flying";
    Play(4);
    Pictures("watchvideo-waits");
}

// Another present that is won while this one flies would not be shown, and the window's buttons would stay hidden.
TEST_F(WatchVideoTest, TheNextLadderWaitsUntilTheLastPresentHasLanded) {
    ladder.TryResetTask();
    // One step is left, so the tap below wins the last present and finishes the ladder.
    PlayerSave().AdTaskData.WatchCnt = static_cast<int>(ladder.Steps().size()) - 1;
    UIManager::Instance().OpenWindow("Common/WatchVideoUI", UIWindowType::Normal);
    Play(0.5f);
    const std::string watch = "WatchVideoUI/__Panel/WatchButton";
    Tap(watch);
    // The next ladder falls due while the present is still in the air.
    Pass(day);
    Play(2);
    EXPECT_FALSE(CanTap(watch));
    Play(3);
    EXPECT_TRUE(CanTap(watch));
}

TEST_F(WatchVideoTest, ClosingTheWindowAtOnceStillShowsTheReward) {
    // The bar has a canvas of its own, so it outlives the window and must show the new numbers
    // after the window is gone.
    Node& bar = TopUIController::Create(FromXml("<canvas anchor='fill'/>"), {})->Owner();
    for (int video = 0; video < 3; ++video) {
        UIWindow* window = UIManager::Instance().OpenWindow("Common/WatchVideoUI", UIWindowType::Normal);
        Play(1);
        Tap("WatchVideoUI/__Panel/WatchButton");
        Play(0.2f);
        window->Close();
        Play(3);
        EXPECT_EQ(bar.Find("TopCoinUI/Text")->Get<Label>()->Text(), std::to_string(CoinModel::Instance().CoinNumber()));
        EXPECT_EQ(bar.Find("TopBanknoteUI/Text")->Get<Label>()->Text(), std::to_string(BillModel::Instance().BillNumber()));
        // Without this the next round's tap would come during the wait and bring no present.
        Pass(ladder.GetWaitLeftSecond() * int64_t{1000});
    }
}

}  // namespace
