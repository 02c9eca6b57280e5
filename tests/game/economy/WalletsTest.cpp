/*
 * Checks the balances of coins, diamonds, bills and keys, and the events that announce their
 * changes. The models work on the player's save, and their methods return false when a change is
 * refused. Listeners collect the events in the order they come, so the tests can compare both the
 * new balance and the change that was reported.
 */
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/DiamondModel.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/KeyModel.h"
#include "tests/Fixture.h"

namespace {

struct WalletsTest : Fixture {
    StorageCook& cook = PlayerSave();
    CoinModel& coins = CoinModel::Instance();
    DiamondModel& diamonds = DiamondModel::Instance();
};

}  // namespace

TEST_F(WalletsTest, EachWorldHasItsOwnCoinsAndReportsEachChange) {
    std::vector<std::string> told;
    Subscription listening = EventDispatcher::Listen<CoinChangedEvent>([&](const CoinChangedEvent& now) {
        // Gives lines such as "2: 30 +30 later", with the world, the new balance, the signed
        // change, and a mark if DisEvent is false.
        told.push_back(fmt::format("{}: {} {:+}{}", now.WorldId, now.CurrentNumber, now.ChangedNumber, now.DisEvent ? "" : " later"));
    });
    EXPECT_TRUE(coins.AddCoin(100, {}));
    EXPECT_TRUE(coins.AddCoinByWorldId(2, 30, {}, false));
    EXPECT_TRUE(coins.CostCoin(100, {}));
    // This and the next three are refused: too little in either world, an amount of 0, and a world
    // 0. None of them may appear in the list of events.
    EXPECT_FALSE(coins.CostCoin(1, {}));
    EXPECT_FALSE(coins.CostCoinByWorldId(2, 31, {}));
    EXPECT_FALSE(coins.AddCoin(0, {}));
    EXPECT_FALSE(coins.AddCoinByWorldId(0, 5, {}));
    // A negative balance becomes 0, and the event reports the real change of -30, not -35.
    EXPECT_TRUE(coins.SetCoinByWorldId(2, -5));
    Frames(1);
    EXPECT_EQ(told, (std::vector<std::string>{"1: 100 +100", "2: 30 +30 later", "1: 0 -100", "2: 0 -30"}));
    coins.SetCoin(7);
    EXPECT_EQ(coins.CoinNumberByCoinId(200), 7) << "coins of the highest unlocked world";
    EXPECT_EQ(coins.CoinNumberByCoinId(0), -1);
}

TEST_F(WalletsTest, AFullPurseStaysFull) {
    int most = std::numeric_limits<int>::max();
    // 100 more would overflow the int. The balance stops at the maximum, and adding still counts
    // as a success.
    coins.SetCoin(most - 1);
    EXPECT_TRUE(coins.AddCoin(100, {}));
    EXPECT_EQ(coins.CoinNumber(), most);
    diamonds.SetDiamondNumber(most);
    EXPECT_TRUE(diamonds.AddDiamond(most, {}));
    EXPECT_EQ(diamonds.DiamondNumber(), most);
}

TEST_F(WalletsTest, DiamondsOfAnOldSaveAreTakenOverOnce) {
    cook.Diamond = 50;
    EXPECT_EQ(diamonds.DiamondNumber(), 50);
    EXPECT_TRUE(diamonds.CostDiamond(50, {}));
    // The diamonds were spent down to 0 first, so an empty purse must not be taken for one that
    // hasn't been filled from the old field yet.
    cook.Diamond = 80;
    EXPECT_EQ(diamonds.DiamondNumber(), 0);
    EXPECT_FALSE(diamonds.CostDiamond(1, {}));
}

TEST_F(WalletsTest, BillChangesAreRaisedOnlyIfAsked) {
    int shown = 0;
    Subscription listening = EventDispatcher::Listen<BillChangeEvent>([&](const BillChangeEvent& now) { shown += now.ChangedNumber; });
    BillModel& bills = BillModel::Instance();
    EXPECT_TRUE(bills.AddBill(20, {}, false));
    EXPECT_TRUE(bills.ChangeBill(-5));
    Frames(1);
    EXPECT_EQ(bills.BillNumber(), 15);
    // The 20 were added silently, so the listener has just the -5, while the balance is 20 - 5 =
    // 15.
    EXPECT_EQ(shown, -5);
}

TEST_F(WalletsTest, SpentKeysAreStillCountedAsFound) {
    KeyModel& keys = KeyModel::Instance();
    EXPECT_TRUE(keys.AddKey(3, {}));
    EXPECT_TRUE(keys.CostKey(2, {}));
    // One key is left of three, so two can't be paid. The total ignores spending and stays at 3.
    EXPECT_FALSE(keys.CostKey(2, {}));
    EXPECT_EQ(keys.KeyCount(), 1);
    EXPECT_EQ(keys.TotalKeyCount(), 3);
}
