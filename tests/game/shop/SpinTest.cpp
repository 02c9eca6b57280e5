/*
 * Checks the shop's wheel: what a turn costs, when it is free, how the tutorial leads to it, how
 * jackpots are paid out and how often each sector comes up. Five tests call the SpinModel
 * singleton directly, and two tap through the windows and read what the player sees. The price
 * depends on the turns in the save and on the clock, so tests change days with Pass.
 */
#include "game/shop/store/SpinModel.h"

#include "engine/core/Random.h"
#include "engine/ui/Label.h"
#include "game/economy/CoinModel.h"
#include "game/economy/CommonGetRewardTopController.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/MainUIController.h"
#include "game/services/MonetizationEvents.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIRoot.h"
#include "game/ui/windows/UIWindow.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/guide/GuideHole.h"
#include "tests/game/meta/MetaFixture.h"

namespace {

struct SpinTest : MetaFixture {
    // Enough that a turn is refused for want of coins only where a test lowers the balance.
    SpinTest() { CoinModel::Instance().SetCoin(1'000'000); }
    SpinModel& wheel = SpinModel::Instance();
};

TEST_F(SpinTest, TheFirstTurnOfADayIsFreeAndTheOthersCostMore) {
    EXPECT_EQ(wheel.Price(1), 0);
    int coins = CoinModel::Instance().CoinNumber();
    std::vector<int> sectors = wheel.Spin(1);
    ASSERT_EQ(sectors.size(), 1u);
    EXPECT_TRUE(sectors[0] == 2 || sectors[0] == 4 || sectors[0] == 6) << "the very first one brings bills or a boost";
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), coins);
    // A paid turn costs 10 * n * n + 90 * n + 100, with n the turns already taken today: 10 + 90 +
    // 100 = 200 for n = 1, 40 + 180 + 100 = 320 for n = 2. Price(5) adds up n = 1 to 5.
    EXPECT_EQ(wheel.Price(1), 200);                  // 10, 90, 100
    EXPECT_EQ(wheel.Price(5), 200 + 320 + 460 + 620 + 800);
    CoinModel::Instance().SetCoin(199);
    EXPECT_TRUE(wheel.Spin(1).empty());
    Pass(day);
    EXPECT_EQ(wheel.Price(1), 0);
}

TEST_F(SpinTest, NobodyPaysForTurnsThatTheTablesLack) {
    ChangeRows<FortuneWheelWeightConfig>("game", "fortunewheelweight", [](auto& groups) { groups[0].NextGroupID = 9; });
    // The first turn alone would be free, yet the request for five is refused as a whole.
    EXPECT_TRUE(wheel.Spin(5).empty()) << "the tables only have the first turn";
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 1'000'000);
}

TEST_F(SpinTest, TurnsInTheFutureDoNotRaiseThePrice) {
    // Id, Time and IsOpenMode are parallel lists: one index describes one turn, so all three must
    // grow together.
    PlayerSave().SpinData.Id.AddRange({0, 0});
    PlayerSave().SpinData.Time.AddRange({Clock::Instance().UtcNow() + 400 * day, Clock::Instance().UtcNow() + 400 * day});
    PlayerSave().SpinData.IsOpenMode.AddRange({true, true});
    EXPECT_EQ(wheel.Price(1), 0);
}

TEST_F(SpinTest, ADayHasOneFreeTurnHoweverOftenItComes) {
    wheel.Spin(1);
    Pass(day);
    EXPECT_EQ(wheel.Price(1), 0);
    wheel.Spin(1);
    // Back to the first day, then forward to the second again. Both have had their free turn, so
    // neither may offer another.
    for (int64_t clock : {-day, day}) {
        Pass(clock);
        EXPECT_GT(wheel.Price(1), 0);
        wheel.Spin(1);
    }
}

// After the lobby has sent the player to the shop.
TEST_F(SpinTest, TheShopLeadsToTheFirstTurn) {
    MainUIController::Open()->Init({});
    Play(1);
    MainUIController::Open()->OnClickShopBtn();
    for (const char* target : {"its tab", "the wheel"}) {
        for (int wait = 0; wait < 50 && !GuideHole(); ++wait) Play(0.1f);   // until the shelves are full
        Play(0.5f);
        ASSERT_TRUE(GuideHole()) << target;
        TapAt(*GuideHole());
    }
    EXPECT_EQ(wheel.TodayCount(), 1);
    EXPECT_TRUE(WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_Spin));
    const Node& purse = At("StoreUINew/Money");
    for (int frame = 0; frame < 8 * 60; ++frame) {
        Frames();
        // Both sides are booleans, so inequality means that exactly one of the two is shown in
        // this frame.
        ASSERT_NE(purse.Shown(), CommonGetRewardTopController::ShowsCountersOnTop()) << "two balances in one corner, or none";
    }
}

TEST_F(SpinTest, AJackpotIsCountedWhenItsBoxOpens) {
    ChangeRows<FortuneWheelWeightConfig>("game", "fortunewheelweight", [](auto& groups) {
        groups = {{.Id = 1, .GroupType = 1, .IsNoLastRewardGroup = true, .FortuneWheelWeight0 = 1}};
    });
    DiamondModel::Instance().SetDiamondNumber(0);
    StoreUIModel::Instance().OpenStore(UIWindowType::Normal, StoreType::Spin, {});
    Play(3);
    Tap("StoreUINew/Wheel/Panel/ButtonGroup/FiveButton");
    auto collect = [&](const std::string& window) {
        Until([&] { return CanTap(window + "/Button"); });
        Tap(window + "/Button");
    };
    collect("CommonGetRewardNew");
    // Each box adds 20 to a balance of 0, and the counter must follow box by box instead of
    // jumping to 100.
    for (const char* counted : {"20", "40", "60", "80", "100"}) {
        collect("RovaSprintOpenBoxUI");
        Play(1.8f);
        EXPECT_EQ(UIRoot::Instance().UIEffect().FindBelow("TopDiamondUI")->Find("Text")->Get<Label>()->Text(), counted);
        Play(1);
    }
}

TEST_F(SpinTest, TheWheelKeepsToTheChancesThatItTells) {
    Random::Instance().Seed(1);
    constexpr int turns = 10'000;
    int since = 0, last = -1;
    std::array<int, SpinModel::Sectors> times{};
    for (int turn = 0; turn < turns; ++turn) {
        // A new day resets the price. By the formula above, the 500th turn of a day costs
        // 2,535,020 coins, but after about 1,000 turns it would pass the 10,000,000 set below, and
        // Spin would return nothing.
        if (turn % 500 == 0) Pass(day);
        CoinModel::Instance().SetCoin(10'000'000);
        std::vector<int> sectors = wheel.Spin(1);
        ASSERT_EQ(sectors.size(), 1u);
        EXPECT_NE(sectors[0], last) << "never the same twice";
        last = sectors[0];
        ++times[static_cast<size_t>(last)];
        if (last != SpinModel::Jackpot) {
            ++since;
            continue;
        }
        EXPECT_GE(since, 15);
        EXPECT_LE(since, 151);
        since = 0;
    }
    EXPECT_NEAR(times[SpinModel::Jackpot], turns / 80, 15) << "UI_store_wheel_jackpot_desc says so";
    for (int sector = 0; sector < SpinModel::Jackpot; ++sector)
        EXPECT_NEAR(times[static_cast<size_t>(sector)], turns / SpinModel::Jackpot, 100) << "all slices look the same: " << sector;
}

}  // namespace
