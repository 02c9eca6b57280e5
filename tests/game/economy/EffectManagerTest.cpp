/*
 * Plays reward flights on simulated time and checks what is on screen and when the callbacks run.
 * A test starts a flight, advances the frames, and then counts the children of the effect layer or
 * reads a label in a currency bar. The fixture's shared callback counts landings, so a lost or
 * doubled call shows up as a wrong number. Tests that look at a bar set the balance themselves,
 * because a flight moves pictures and doesn't book anything.
 */
#include "game/economy/EffectManager.h"

#include "engine/draw/Image.h"
#include "engine/ui/Label.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/FlyTransformEffect.h"
#include "game/economy/TopUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "tests/game/content/ContentFixture.h"

namespace {

struct EffectManagerTest : ContentFixture {
    EffectManager& effects = EffectManager::Instance();
    Node& air = UIRoot::Instance().UIEffect();
    int landed = 0;
    std::function<void()> land = [this] { ++landed; };
};

}  // namespace

TEST_F(EffectManagerTest, LargerAmountsFlyAsMoreIcons) {
    // 9 and 10 lie on either side of a step in the icon count, and 1000 coins still give just 20
    // icons. Each round must end with an empty layer, or the next count would be too high.
    for (auto [amount, icons] : {std::pair{9, 2}, {10, 4}, {25, 8}, {49, 16}, {1000, 20}}) {
        effects.FlyCoins({}, {1, 1}, 0.5f, amount, land);
        EXPECT_EQ(air.ChildCount(), icons) << amount;
        Play(0.45f);
        EXPECT_EQ(air.ChildCount(), icons);
        Play(0.8f);
        EXPECT_EQ(air.ChildCount(), 0);
    }
    // The five flights sent 2 + 4 + 8 + 16 + 20 = 50 icons, but the callback belongs to the
    // flight, not to the icon.
    EXPECT_EQ(landed, 5);
}

TEST_F(EffectManagerTest, CallbacksRunEvenIfNothingCanFly) {
    ExpectLog("FlyReward 9999 error ");
    ExpectLog("FlyReward 9999 error ");
    effects.FlyOther(9999, {}, {}, 1, 3, land);
    effects.FlyReward(9999, 20, {}, 1, land);
    effects.FlyBattlePassCoins({}, 1, 3, nullptr, land);
    // Even without a flight the callback is put off to a later frame, so a caller doesn't see it
    // run inside its own call.
    EXPECT_EQ(landed, 0);
    Frames(2);
    EXPECT_EQ(landed, 3);
    EXPECT_EQ(air.ChildCount(), 0);
}

// The window covers the lobby's bar and has none itself.
TEST_F(EffectManagerTest, ClaimedRewardsFlyIntoAVisibleBar) {
    NoticeController::Open(effects, {.DescString = "For you!"});
    Play(0.4f);
    // The balance already contains the reward. The bar shows it less what is still in the air: 50
    // - 20 = 30, and 50 - 20 - 5 = 25 after the second tap. The 100 of reward 3 don't touch this
    // number.
    DiamondModel::Instance().SetDiamondNumber(50);
    Vec2 from = At("Notice/__Panel/OkButton").World();
    effects.FlyReward(101, 20, from, 1, land);
    effects.FlyReward(3, 100, from, 1, land);         // in the same frame
    auto* bar = air.GetBelow<TopUIController>();
    ASSERT_TRUE(bar);
    auto number = [&] {
        Frames(1);
        return air.FindBelow("TopDiamondUI")->Find("Text")->Get<Label>()->Text();
    };
    EXPECT_EQ(number(), "30");
    Play(0.6f);
    effects.FlyReward(101, 5, from, 1, land);         // a second tap, while the first ones are in the air
    EXPECT_EQ(number(), "25");
    Picture("claimed.png");
    // The number reaches the full balance first. The callbacks follow within the next 0.8 seconds,
    // when the bar has gone from the layer too.
    Play(1.4f);
    EXPECT_EQ(number(), "50") << "it didn't wait for them";
    EXPECT_EQ(landed, 0);
    Play(0.8f);
    EXPECT_EQ(landed, 3);
    EXPECT_EQ(air.ChildCount(), 0);
}

// Even if a slow frame lets the bar leave a little longer.
TEST_F(EffectManagerTest, ANewRewardBringsALeavingBarBack) {
    NoticeController::Open(effects, {.DescString = "For you!"});
    Play(0.4f);
    effects.FlyReward(101, 20, {}, 1, land);
    Node& bar = air.GetBelow<TopUIController>()->Owner();
    Vec2 place = bar.Local();
    // Waits until the bar is visibly on its way out. The two frames of 0.3 seconds after the new
    // reward must put the same node back exactly where it was.
    Until([&] { return bar.Local().y > place.y + 10; });
    effects.FlyReward(101, 5, {}, 1, land);
    Frames(2, 0.3f);
    EXPECT_EQ(bar.Local(), place);
    Play(4);
    EXPECT_EQ(landed, 2);
}

TEST_F(EffectManagerTest, TheLargestAmountsFlyTogether) {
    DiamondModel::Instance().SetDiamondNumber(50);
    // Together the two amounts exceed an int. The bar must stop at 0 instead of showing a negative
    // or wrapped number.
    for (int i = 0; i < 2; ++i) effects.FlyReward(101, INT_MAX, {}, 1, land);
    Frames(1);
    EXPECT_EQ(air.FindBelow("TopDiamondUI")->Find("Text")->Get<Label>()->Text(), "0");
    Play(4);
    EXPECT_EQ(landed, 2);
}

// Coins were booked without an event, and fly into the front window's bar, which doesn't normally show coins.
TEST_F(EffectManagerTest, AllBarsShowTheNewBalance) {
    TopUIController& lobby = *TopUIController::Create(UIRoot::Instance().mRoot(), {}, true);
    UIWindow& window = *UIManager::Instance().OpenWindow("Common/BuyEnergy", UIWindowType::PopupTip);
    Play(0.4f);
    auto& bar = *window.Owner().GetBelow<TopUIController>();
    bar.SetCoinUIActive(false);
    auto coins = [](TopUIController& each) { return each.Owner().Find("TopCoinUI")->Find("Text")->Get<Label>()->Text(); };
    CoinModel::Instance().AddCoin(150, {}, false);
    effects.FlyReward(200, 150, {}, 0.5f, land);
    // All 150 booked coins are still flying, so the bar shows 150 - 150 = 0, and its hidden coin
    // display appears for the flight.
    EXPECT_EQ(coins(bar), "0");
    EXPECT_TRUE(bar.Owner().Find("TopCoinUI")->Active());
    Play(2);
    EXPECT_EQ(coins(bar), "150");
    EXPECT_EQ(coins(lobby), "150");
    Play(1);
    EXPECT_FALSE(bar.Owner().Find("TopCoinUI")->Active());
    // The window's latest wish must win when the flight ends, over the state the display had
    // before it.
    for (bool wanted : {false, true}) {              // switched by the window during the flight
        effects.FlyReward(200, 150, {}, 0.5f, land);
        bar.SetCoinUIActive(wanted);
        Play(3);
        EXPECT_EQ(bar.Owner().Find("TopCoinUI")->Active(), wanted);
    }
    EXPECT_FALSE(lobby.Owner().Shown()) << "each number would be shown twice";
    window.Close();
    Play(0.5f);
    EXPECT_TRUE(lobby.Owner().Shown());
}

TEST_F(EffectManagerTest, AnActionThatFailsRunsOnce) {
    ExpectLog(testing::HasSubstr("no way"));
    effects.FlySprite("", {}, {}, 0, [this] {
        // Counts before it throws, so a repeated call in one of the five frames would be noticed.
        ++landed;
        throw std::runtime_error("no way");
    });
    Frames(5);
    EXPECT_EQ(landed, 1);
}

TEST_F(EffectManagerTest, ABurstSpreadsAndGathers) {
    Node& screen = FromXml("<canvas name='Screen'><image color='#8fb7c9' anchor='fill'/></canvas>");
    effects.FlyCoin(screen, {-2, 0}, {4, 3});
    effects.FlyReputation(screen, {-4, -2}, {-4, 3}, 4);
    // The background image, FlyCoin's five coins and the four icons asked of FlyReputation. They
    // are children of the given screen, not of the effect layer.
    EXPECT_EQ(screen.ChildCount(), 1 + 5 + 4);
    Play(0.6f);
    Picture("burst.png");
    Play(0.7f);
    Picture("burst_later.png");
    Play(1);
    EXPECT_EQ(screen.ChildCount(), 1);
}

TEST_F(EffectManagerTest, AFlightCanHaveSeveralLegs) {
    Node& screen = FromXml("<canvas name='Screen'><node name='Coin'/></canvas>");
    Node& coin = *screen.Child(0);
    auto& flight = coin.Add<FlyTransformEffect>();
    // The second leg is started from inside the first leg's callback, so InitData replaces the
    // flight's data and callback while the old callback is still running. The second callback only
    // hides the coin, which is why the count stays at 1.
    flight.InitData({0, 0}, {0, 1}, {1, 1}, 0.5f, 0.1f, [&] {
        ++landed;
        flight.InitData({1, 1}, {1, 1}, {2, 2}, 0.5f, 0, [&] { coin.SetActive(false); });
    });
    Play(0.7f);
    EXPECT_EQ(landed, 1);
    Until([&] { return !coin.Active(); });
    EXPECT_NEAR(coin.World().x, 2, 0.001f);
}
