/*
 * Checks the helpers that turn reward ids into text and into changes of the balances. Each test
 * uses a small reward table of its own, in which a row's type decides what is booked. The tests
 * then read the wallets or the save to see where an amount went, and that unknown ids change
 * nothing.
 */
#include "game/economy/RewardUtils.h"

#include "game/config/LocaleConfigManager.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "tests/Fixture.h"
#include "tests/game/config/GameTables.h"

namespace {

struct RewardUtilsTest : Fixture {
    RewardUtilsTest() {
        // Ten pieces of reward 5 become reward 6 or 1. Rewards 201 and 202 are the coins of worlds
        // 1 and 2, while 7 is a coin without a world. There are no rows for 99 and 200.
        LoadGameTables({{"rewards", R"([{"Id":0}, {"Id":1,"Type":1,"Name":"diamond"}, {"Id":4,"Type":4,"Name":"free"},
            {"Id":5,"Type":11,"ConvertRewards":[6,1],"ConvertQuantity":10}, {"Id":6,"Type":6}, {"Id":7,"Type":2,"Name":"coin"},
            {"Id":201,"Type":2,"Name":"coin_1"}, {"Id":202,"Type":2,"Name":"coin_2"}])"}});
        LocaleConfigManager::Instance().InitConfigs();
    }
    StorageCook& cook = PlayerSave();
};

}  // namespace

TEST_F(RewardUtilsTest, ReadsListsOfRewards) {
    auto read = [](std::string_view text) {
        std::string all;
        // Writes the count before the id, the reverse of the input, so mixed-up fields would show.
        for (auto& [reward, count] : CommonUtils::RewardStringToData(text)) all += fmt::format("{}x{} ", count, reward);
        return all;
    };
    EXPECT_EQ(read("200,50#5,3"), "50x201 3x5 ");
    // With three fields the last one is the count, and the middle one doesn't appear in the
    // result.
    EXPECT_EQ(read("7,4,2"), "2x7 ");
    EXPECT_EQ(read(""), "");
    ExpectLog("Not a reward: x,1");
    ExpectLog("Not a reward: 99,1");
    ExpectLog("Not a reward: 1,2,3,4");
    // A bad entry is logged and skipped, and the list is read on: 5,3 still arrives.
    EXPECT_EQ(read("x,1#99,1#1,2,3,4#5,3"), "3x5 ");
}

TEST_F(RewardUtilsTest, EndlessEnergyIsATime) {
    // Two decimals at most, without trailing zeros: 100 / 60 gives 1.67, and 5400 / 3600 gives
    // 1.5.
    for (auto [seconds, text] : {std::pair{59, "59s"}, {90, "1.5min"}, {100, "1.67min"}, {3600, "1h"}, {5400, "1.5h"}})
        EXPECT_EQ(CommonUtils::GetRewardNumText(4, seconds), text);
}

TEST_F(RewardUtilsTest, GivesAndTakesWhatTheRowSays) {
    CoinModel& coins = CoinModel::Instance();
    // 200 has no row but still reaches a wallet, here that of world 1.
    CommonUtils::AddReward(200, 50, {});
    CommonUtils::AddReward(202, 20, {});
    CommonUtils::AddReward(7, 20, {});      // coins without a world
    CommonUtils::AddReward(-1, 20, {});
    CommonUtils::AddReward(99, 20, {});
    EXPECT_EQ(coins.CoinNumberByWorldId(1), 50);
    EXPECT_EQ(coins.CoinNumberByWorldId(2), 20);
    EXPECT_TRUE(CommonUtils::ItemEnough(202, 20));
    EXPECT_FALSE(CommonUtils::ItemEnough(202, 21));
    // Not even 0 is enough, because this coin has no balance to compare with.
    EXPECT_FALSE(CommonUtils::ItemEnough(7, 0));
    CommonUtils::CostItem(202, 15, {});
    int held = 0;
    // 20 - 15 = 5 are held, and 5 - 7 = -2. The amount held is returned through the last argument.
    EXPECT_EQ(CommonUtils::ItemDifference(202, 7, held), -2);
    EXPECT_EQ(held, 5);
    // The number before the last 5 were added: 5 - 5 = 0.
    EXPECT_EQ(CommonUtils::GetStartCnt(202, 5), 0);
    EXPECT_TRUE(CommonUtils::ItemEnough(4, 9999));
}

TEST_F(RewardUtilsTest, PiecesAreConvertedOnceForEachReward) {
    // One call converts at most once: 25 - 10 = 15 stay, although that is enough for another. The
    // next single piece makes 16, converts again and leaves 6. The last one makes 7 and converts
    // nothing, so there are two diamonds in the end.
    CommonUtils::AddReward(5, 25, {});
    EXPECT_EQ(cook.RewardsData.Get("5"), 15);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 1) << "the second one without a male character";
    CommonUtils::AddReward(5, 1, {});
    EXPECT_EQ(cook.RewardsData.Get("5"), 6);
    CommonUtils::AddReward(5, 1, {});
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 2);
    EXPECT_EQ(BillModel::Instance().BillNumber(), 0);
}
