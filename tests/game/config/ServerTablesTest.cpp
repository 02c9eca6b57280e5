#include "game/config/LocalizationManager.h"
#include "game/config/activity/ActivityConfigManager.h"
#include "game/config/activity/CollectionRankActivityConfigManager.h"
#include "game/config/activity/NoDieChallengeConfigManager.h"
#include "tests/Fixture.h"

namespace {

struct ServerTablesTest : Fixture {};

TEST_F(ServerTablesTest, AnActivityBringsItsTablesAndTexts) {
    auto& ladder = NoDieChallengeConfigManager::Instance();
    ASSERT_TRUE(ladder.InitConfigs(R"({
        "activityconfig": [{"CheckPointStep": 3, "LevelAmount": 1}], "level": [{"ActivityLevelId": 1}], "timeline": [{"LevelId": 1}],
        "activityupgrade": [{"activityLevelId": 2, "21": 1}, {"activityLevelId": 1, "21": 3}],
        "milestones": [{"Id": 1, "MilestoneReward": "101,5"}, {"Id": 2}],
        "i18n": [{"Key": "UI_ladder", "En": "Ladder"}]})"));
    EXPECT_EQ(LocalizationManager::Instance().GetLocalizedString("UI_ladder"), "Ladder");
    EXPECT_EQ(*ladder.GetUpgradeConfigByActivityLevelId(1)->Find("21"), 3);
    EXPECT_EQ(ladder.GetUpgradeConfigByActivityLevelId(3), nullptr);
    EXPECT_EQ(ladder.GetMilestoneConfigByLevelId(3)->MilestoneReward, "101,5");
    EXPECT_EQ(ladder.GetMilestoneConfigByLevelId(4)->Id, 2);

    // A text that cannot be used changes nothing.
    for (auto [text, fault] : std::vector<std::pair<std::string, std::string>>{
             {"", "incomplete JSON"}, {R"({"activityconfig": []})", "level is missing"},
             {R"({"activityconfig": [{"CheckPointStep": 3, "LevelAmount": 2}], "level": [{"ActivityLevelId": 1}, {"ActivityLevelId": 3}],
                  "timeline": [], "activityupgrade": [], "milestones": []})", "rows 1 to LevelAmount"}}) {
        ExpectLog(testing::HasSubstr(fault));
        EXPECT_FALSE(ladder.InitConfigs(text));
        EXPECT_EQ(ladder.NoDieChallengeMilestones.size(), 2u);
    }
}

// The phases of a season share a table, and only those that sell cards need a price.
TEST_F(ServerTablesTest, CardsForSaleNeedAPrice) {
    ActivityConfigManager season;
    EXPECT_TRUE(season.InitConfigs(R"({"activityconfig": [{"Id": 1}, {"Id": 2, "ExchangeRate": 0.4}], "cardconfig": [{"ActivityConfigId": 2}]})"));
    for (const char* text : {R"({"activityconfig": [{"Id": 1}, {"Id": 2}], "cardconfig": [{"ActivityConfigId": 2}]})",
                             R"({"activityconfig": [{"Id": 2, "ExchangeRate": -1}], "cardconfig": [{}]})"}) {
        ExpectLog(testing::HasSubstr("activityconfig 2 has no ExchangeRate"));
        EXPECT_FALSE(season.InitConfigs(text));
    }
}

TEST_F(ServerTablesTest, MissingValuesKeepTheirDefaults) {
    auto& race = CollectionRankActivityConfigManager::Instance();
    ASSERT_TRUE(race.InitConfigs(R"({"activityconfig": [{"CollectionType": 1}], "robot": [],
                                     "robotbehavior": [{"Id": 1, "Time0": "1,2", "Time23": "5,9"}]})"));
    EXPECT_EQ(race.GetCollectionRankConfig()->CollectionSmileRatio, 0.5f);
    EXPECT_EQ(race.CollectionRankRobotBehaviorConfigs[0].Time[23], "5,9");
}

}  // namespace
