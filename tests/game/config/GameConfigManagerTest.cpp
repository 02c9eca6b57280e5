/*
 * Loads small game tables and checks what GameConfigManager makes of them: lookups by key, rounds
 * by level, derived values, and the answer to faulty rows. LoadGameTables() puts the given rows
 * into an otherwise minimal packed text and loads it, after which `game` shows the new tables.
 * Faults come in two grades: some make the whole text invalid, so that a remote one gives way to
 * the packed one, and others are logged while the tables are used.
 */
#include "game/config/GameConfigManager.h"

#include "game/config/GuildConfigs.h"
#include "tests/Fixture.h"
#include "tests/game/config/GameTables.h"
#include "tests/platform/RemoteValues.h"

namespace {

struct GameConfigManagerTest : Fixture {
    // The one instance is loaded anew by each LoadGameTables(), so this reference stays good while
    // the rows behind it change.
    const GameConfigManager& game = GameConfigManager::Instance();
};

TEST_F(GameConfigManagerTest, RowsAreFoundByTheirKeys) {
    // Some keys appear twice on purpose: rewards, exchanges and goals allow that, while a repeated
    // Id in "shop" makes the text invalid.
    LoadGameTables({
        {"rewards", R"([{"Id":201,"Type":2,"Name":"coin_1"},{"Id":4,"Type":4},{"Id":4,"Type":1}])"},
        {"shop", R"([{"Id":99,"Price":"0.99"}])"},
        {"utilityitemstore", R"([{"id":1007,"purchaseID":7,"price1ID":101,"price1Num":9}])"},
        {"utilityexchange", R"([{"exchangeItemID":201,"factor1":1},{"exchangeItemID":201,"factor1":2}])"},
        {"goaldata", R"([{"Id":1,"GoalType":1,"GoalID":2},{"Id":2,"GoalType":1,"GoalID":2}])"},
    });
    EXPECT_EQ(game.GetReward(200)->Id, 201) << "the coins of the highest world";
    // The name is found without the "_1" of its row, but upper and lower case matter.
    EXPECT_EQ(game.GetRewardByName("coin")->Id, 201);
    EXPECT_EQ(game.GetRewardByName("Coin"), nullptr);
    EXPECT_EQ(game.GetReward(5), nullptr);
    // The same amount is written by the reward's type: 45 of reward 4 is a time, "45s". The number
    // 0 gives a plain amount with separators, and 3, which has no row here, gives an empty text.
    EXPECT_EQ(RewardsConfig::ParseRewardNumText(game.GetReward(4), 45), "45s");
    EXPECT_EQ(RewardsConfig::ParseRewardNumText(0, 1500), "1,500");
    EXPECT_EQ(RewardsConfig::ParseRewardNumText(3, 1500), "");
    EXPECT_TRUE(RewardsConfig::IsType(4, RewardType::EnergyUnlimited));
    // An unknown reward has no type at all, so it must not match the zero value of the enum
    // either.
    EXPECT_FALSE(RewardsConfig::IsType(5, RewardType{}));

    EXPECT_EQ(game.GetRemoveAdConfig(), game.GetShopConfig(99));
    // Purchase 7 stands in "utilityitemstore" but not in "shop", so the product is null and
    // logged, while the search for its utility item below gives 1007. Without a match that search
    // gives 0.
    ExpectLog("There is no product 7");
    EXPECT_EQ(game.GetShopConfig(7), nullptr);
    EXPECT_EQ(game.GetUtilityIdbyRewardId(7), 1007);
    EXPECT_EQ(game.GetUtilityIdbyRewardId(8), 0);
    // Of two exchanges for one item the later row counts, but of two equal goals the earlier one.
    EXPECT_EQ(game.GetUtilityExchange(201)->factor1, 2);
    EXPECT_EQ(game.GetGoaldataConfig(GoalKind::Lose, 2)->Id, 1);
}

TEST_F(GameConfigManagerTest, LevelsBelongToRounds) {
    // The rows are out of order and their regions are written with and without brackets. Loading
    // sorts the rounds by Id and reads both forms.
    LoadGameTables({{"rounds", R"([{"Id":3,"LevelRegion":"2001,2010"},{"Id":1,"LevelRegion":"[1001,1010]"},{"Id":2,"LevelRegion":"[1005,1020]"}])"}});
    EXPECT_EQ(game.RoundConfigs.front().Id, 1);
    struct Case {
        int level, round, roundOrFirst;
        Range range;
    };
    // Both ends of a region belong to it, and where regions overlap the lower round wins: 1007
    // lies in 1001 to 1010 and in 1005 to 1020, and gets round 1. Level 0 has no round, but the
    // search for a range falls back to the first. Beyond the last region, as at 3000, the range is
    // {0, 0} and the id -1.
    for (auto [level, round, roundOrFirst, range] : {Case{1007, 1, 1, {1001, 1010}}, Case{1020, 2, 2, {1005, 1020}},
                                                     Case{0, 0, 1, {1001, 1010}}, Case{3000, 0, -1, {0, 0}}}) {
        int found = 0;
        EXPECT_EQ(game.GetRoundIdFromLevelId(level), round) << level;
        EXPECT_EQ(game.GetRangeAndIdFromLevel(level, found), range) << level;
        EXPECT_EQ(found, roundOrFirst) << level;
    }
}

TEST_F(GameConfigManagerTest, RowsGetTheirDerivedValues) {
    LoadGameTables({
        {"fortunewheelweight", R"([{"FortuneWheelWeight0":5,"FortuneWheelWeight1":1,"FortuneWheelWeight9":9}])"},
        {"winningstreak", R"([{"reward1WinNum":1,"rewards1ID":[101],"rewards1Num":[2],"reward6WinNum":6}])"},
        {"countryrfmconfig", R"([{"Id":1,"CountryCode":"us"},{"Id":2,"CountryCode":"ALL"},{"Id":3,"CountryCode":"US"}])"},
        {"npcattrconfig", R"([{"worldId":1,"mapId":2,"NPCName":"geek","NPCTalk":"a&&b"},{"worldId":1,"mapId":2,"NPCName":"geek"},{"worldId":1,"mapId":1}])"},
    });
    // Column 0 goes to the end: entry 0 holds Weight1, entry 8 holds Weight9 and entry 9 holds
    // Weight0. Columns left out count as 0.
    EXPECT_EQ(game.FortuneWheelWeightConfigs[0].Weight, (std::vector{1, 0, 0, 0, 0, 0, 0, 0, 9, 5}));
    // There are six items even if the row fills just the first and the last, so an item's place
    // matches the number in its column names.
    ASSERT_EQ(game.WinStreakNewConfigs[0].Items.size(), 6u);
    EXPECT_EQ(game.WinStreakNewConfigs[0].Items[0].RewardCount, std::vector{2});
    EXPECT_EQ(game.WinStreakNewConfigs[0].Items[5].WinCount, 6);
    // Codes are compared in upper case and the first row wins, so "us" with Id 1 hides "US" with
    // Id 3. The row "ALL" becomes the default.
    EXPECT_EQ(game.CountryRfmMap.Find("US")->Id, 1);
    EXPECT_EQ(game.DefaultRFMConfig.Id, 2);
    ExpectLog("npc name dunp, world id:1, map_id:2");
    auto people = game.GetNPCAttrConfigs(1, 2);
    // The second geek has the same world, map and name, so it is logged and the first stays. The
    // person of map 1 is not in this result.
    ASSERT_EQ(people.Size(), 1u);
    // The talk is split at each single &, so "a&&b" has an empty part in the middle.
    EXPECT_EQ((*people.Find("geek"))->talks, (std::vector<std::string>{"a", "", "b"}));
}

TEST_F(GameConfigManagerTest, NewTablesMayLeaveOutTheNotifications) {
    LoadGameTables({{"pushnotification", R"([{"Id":5,"TimeInSecond":60}])"}, {"shop", R"([{"Id":1}])"}});
    // An empty list of notifications keeps the earlier ones, so row 5 is still found. The shop is
    // replaced by its empty list as usual.
    LoadGameTables({{"pushnotification", "[]"}});
    EXPECT_TRUE(game.NotificationConfigs.Find(5));
    EXPECT_TRUE(game.ShopConfigs.empty());
}

TEST_F(GameConfigManagerTest, HostileTablesAreRefused) {
    std::string& remote = RemoteValues::Use()["game"];
    // One table at a time is faulty. Among the cases, reward 1 converts to 3 and 3 back to 1,
    // which would never end, and the region from 1010 to 1001 runs backwards. Tables that need a
    // row are given as empty lists.
    for (auto [table, rows, fault] : std::vector<std::array<std::string, 3>>{
             {"shop", R"([{"Id":1},{"Id":1}])", "shop has 1 twice"},
             {"newchef", "null", "newchef is not a list"},
             {"rewards", R"([{"Id":1,"ConvertRewards":[2,3]},{"Id":3,"ConvertRewards":[1]}])", " refers to itself"},
             {"rounds", R"([{"Id":4,"LevelRegion":"[1010,1001]"}])", "rounds: 4 has no levels"},
             {"boosts", R"([{"Id":4,"BuyCount":0}])", "boosts: 4 has no BuyCount"},
             {"utilityexchange", R"([{"exchangeItemID":201,"factor1":0}])", "utilityexchange: 201 has invalid factors"},
             {"utilityexchange", R"([{"exchangeItemID":201,"factor1":1,"factor2":500,"factor3":50}])", "utilityexchange: 201 has invalid factors"},
             {"utilityitemstore", R"([{"id":1007,"purchaseID":7,"price1ID":101}])", "utilityitemstore: 1007 has no price"},
             {"mapconfig", "[]", "mapconfig is empty"},
             {"global", "[]", "global is missing"},
             {"global", R"([{"EnergyRefillTime":0}])", "global has no EnergyRefillTime"},
             {"global", R"([{"EnergyRefillTime":600,"GameOutNPC":2147483647}])", "global has a GameOutNPC above 100"},
             {"global", R"([{"EnergyRefillTime":600,"FortuneWheelPriceFactor":[0,0,0]}])", "invalid FortuneWheelPriceFactor"},
             {"countryrfmconfig", "[]", "countryrfmconfig is empty"},
             {"pushnotification", R"([{"Id":1},{"Id":1}])", "pushnotification has 1 twice"}}) {
        remote = GameText({{table, rows}});
        ExpectLog(testing::AllOf(testing::StartsWith("The remote config \"game\" is not used: "), testing::EndsWith(fault)));
        // The remote text is tried first and refused, then this packed one is read. Its single
        // product shows which of the two was used.
        LoadGameTables({{"shop", R"([{"Id":7}])"}});
        EXPECT_EQ(game.ShopConfigs.size(), 1u);
    }
}

// One value without effect must not cost the players all new tables.
TEST_F(GameConfigManagerTest, WhatHasNoEffectIsLogged) {
    // In contrast to the faults above, these leave the tables in use. A BuyCount of 0 makes the
    // text invalid, but 2.5 is just logged, because the column can't hold its fraction. Most other
    // cases are lists that should be of equal length, such as two items with one count.
    for (auto [table, rows, what] : std::vector<std::array<std::string, 3>>{
             {"boosts", R"([{"Id":4,"BuyCount":2.5}])", "boosts has no column for the fraction of 2.5"},
             {"global", R"([{"EnergyRefillTime":600,"FortuneWheelPriceFactor":[50,100]}])", "global needs three numbers in FortuneWheelPriceFactor"},
             {"global", R"([{"EnergyRefillTime":600,"WinningStreakStartTime":[0,86400],"WinningStreakLastTime":[600]}])",
              "global needs a WinningStreakLastTime for each WinningStreakStartTime"},
             {"bundle", R"([{},{"BundleItemList":[101,2],"BundleItemCountList":[50]}])",
              "bundle[1] needs as many entries in BundleItemCountList as in BundleItemList"},
             {"boostspecialoffer", R"([{"OpenType":[6]}])", "boostspecialoffer[0] needs as many entries in OpenTypeParam as in OpenType"},
             {"winningstreak", R"([{"Id":1,"rewards4ID":[101]}])", "winningstreak: 1 needs an amount for each reward"},
             {"fortunewheel", R"([{"Id":3,"Reward1ID":101,"Reward2ID":2}])", "fortunewheel: 3 has several rewards, but only the jackpot pays more than the first"},
             {"dailybonus", R"([{"Id":2,"Type":4}])", "dailybonus: 2 has an unknown Type"},
             {"achievement", R"([{"Id":5,"DescType":2,"DescArg1":[1,2],"DisplayNum":[1,2],"DiamondSteps":[1,2]}])", "achievement: 5 needs a DescType of 0, 1 or 3"},
             {"achievement", R"([{"Id":5,"DescType":3,"DescArg1":[1,2,3],"DisplayNum":[1,2,3],"DiamondSteps":[1]}])",
              "achievement: 5 needs DescArg1, DisplayNum and DiamondSteps for each star"}}) {
        ExpectLog("Part of the tables \"Configs/CommonConfig/game\" is ignored: " + what);
        // The product is there after the load, so the rest of the text was accepted together with
        // the faulty row.
        LoadGameTables({{"shop", R"([{"Id":7}])"}, {table, rows}});
        EXPECT_EQ(game.ShopConfigs.size(), 1u);
    }
}

TEST_F(GameConfigManagerTest, AMisspeltColumnIsLogged) {
    ExpectLog(testing::HasSubstr("shop has no column Prise"));
    LoadGameTables({{"shop", R"([{"Id":7,"Prise":2}])"}});
    EXPECT_EQ(game.ShopConfigs.size(), 1u);
}

TEST(GuildConfigsTest, AGuildGetsTheRewardsOfItsPlace) {
    // Items and counts are paired by position, and equal items are added up: 101 gets 50 + 5 = 55
    // and 102 gets 3. Item 103 has no count and is left out, so two rewards remain.
    GuildLeagueConfigs league{.BundleItemList1 = {101, 102, 101, 103},
                              .BundleItemCountList1 = {50, 3, 5},
                              .BundleItemList3 = {7},
                              .BundleItemCountList3 = {1}};
    OrderedMap<int, int> rewards = league.GetRewards(1);
    EXPECT_EQ(rewards.Size(), 2u);
    EXPECT_EQ(*rewards.Find(101), 55);
    // Place -1 takes the third pair of lists. Place 2 has nothing in this league and gives an
    // empty map.
    EXPECT_EQ(*league.GetRewards(-1).Find(7), 1);
    EXPECT_TRUE(league.GetRewards(2).Empty());
}

}  // namespace
