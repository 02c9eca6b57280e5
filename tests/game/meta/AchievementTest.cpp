#include "game/meta/achievement/AchievementModel.h"

#include "game/economy/DiamondModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/session/LevelEvents.h"
#include "game/meta/achievement/Notice1Controller.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/guide/GuideHole.h"
#include "tests/game/meta/MetaFixture.h"

namespace {

struct AchievementTest : MetaFixture {
    AchievementTest() { goals.Init(); }
    const AchievementConfig& Row(int id) const {
        return *std::ranges::find(GameConfigManager::Instance().AchievementConfigs, id, &AchievementConfig::Id);
    }
    int Progress(int id) const { return goals.GetProgress(Row(id)).progress; }
    AchievementModel& goals = AchievementModel::Instance();
};

TEST_F(AchievementTest, ProgressBeyondAStarCountsTowardsTheNext) {
    constexpr int serve = 1;                         // 100, 1000, 5000 guests
    goals.Set(serve, 1150);
    int diamonds = DiamondModel::Instance().DiamondNumber();
    EXPECT_EQ(goals.ClaimReward(serve), 2);
    EXPECT_EQ(Progress(serve), 1050);
    EXPECT_EQ(goals.ClaimReward(serve), 5);
    EXPECT_EQ(goals.ClaimReward(serve), 0);
    EXPECT_EQ(Progress(serve), 50);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), diamonds + 7);
    goals.Set(serve, 9000);
    EXPECT_EQ(goals.ClaimReward(serve), 15);
    EXPECT_TRUE(goals.GetProgress(Row(serve)).completed);
    EXPECT_EQ(goals.ClaimReward(serve), 0);
    EXPECT_EQ(goals.InOrder().back()->Id, serve);
}

TEST_F(AchievementTest, EachStarNeedsANewRowOfWins) {
    constexpr int row = 6;                           // 5, 10, 20 levels in a row
    for (int levels : {5, 10, 20}) {
        for (int won = 0; won < levels; ++won) {
            EXPECT_EQ(goals.ClaimReward(row), 0);
            EventDispatcher::Raise(LevelResultEvent{.LevelId = 1010, .IsSuccess = true});
            Frames(2);
        }
        EXPECT_GT(goals.ClaimReward(row), 0);
    }
    EventDispatcher::Raise(LevelResultEvent{.LevelId = 1010});
    Frames(2);
    EXPECT_EQ(Progress(row), 20) << "what is complete stays so";
}

TEST_F(AchievementTest, EachAchievementCountsItsOwnEvents) {
    auto level = [this](LevelResultEvent result) {
        EventDispatcher::Raise(result);
        EventDispatcher::Raise(ServeCustomerEvent{12, result.IsSuccess});
        EventDispatcher::Raise(GetComboEvent{{{3, 4}, {5, 2}}, result.IsSuccess});
        EventDispatcher::Raise(DishSentEvent{{{"food_burger", 3}, {"food_ramen", 1}}, result.IsSuccess});
        Frames(2);
    };
    level({.LevelId = 1005, .IsSuccess = true, .SmileCount = 6});
    level({.LevelId = 1006, .IsSuccess = true, .FoodBurnCount = 2, .SmileCount = 1});
    EXPECT_EQ(Progress(1), 24);
    EXPECT_EQ(Progress(2), 7) << "smiles";
    EXPECT_EQ(Progress(3), 4) << "combos of five";
    EXPECT_EQ(Progress(6), 2) << "wins in a row";
    EXPECT_EQ(Progress(7), 0) << "something was burnt";
    EXPECT_EQ(Progress(9), 6) << "burgers";
    EXPECT_EQ(Progress(15), 2) << "the most burnt in one level";
    level({.LevelId = 1006, .CustomerLeaveCount = 3});
    EXPECT_EQ(Progress(1), 24) << "lost levels serve nobody";
    EXPECT_EQ(Progress(6), 0);
    EXPECT_EQ(Progress(14), 3);
}

TEST_F(AchievementTest, EarlierUpgradesCount) {
    constexpr int best = 11, all = 20;               // the grills of the first restaurant; all of its upgrades
    ClientMgr::Instance().GetStorageCookUpgradeData(1).UpgradeLevels.Set("21", 3);
    goals.RefreshAllEventListener();
    EXPECT_EQ(Progress(best), 1);
    EXPECT_EQ(Progress(all), 3);
}

TEST_F(AchievementTest, TheWindowGivesTheReward) {
    goals.Set(2, 60);
    UIManager::Instance().OpenWindow("Common/AchievementsGroup", UIWindowType::Normal);
    Play(1.5f);
    Pictures("achievements");
    int diamonds = DiamondModel::Instance().DiamondNumber();
    TapAt(GuideHole().value());                      // the first time a finger points at the button
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), diamonds + 2);
}

TEST_F(AchievementTest, EachStarIsAnnouncedOnce) {
    EXPECT_FALSE(Notice1Controller::Open());
    goals.Set(1, 120);
    EXPECT_TRUE(Notice1Controller::Open());
    Play(0.5f);
    Pictures("achieved");
    Tap("Notice1/__Panel/ButtonLayout/OkButton");
    Play(0.5f);
    EXPECT_FALSE(Notice1Controller::Open());
    goals.ClaimReward(1);
    goals.Set(1, 1020);
    EXPECT_TRUE(Notice1Controller::Open()) << "the next star must be announced, too";
    Play(0.5f);
    Pictures("achieved-again");
    Tap("Notice1/__Panel/ButtonLayout/ShareButton");     // by now the player knows achievements
    Play(0.5f);
    EXPECT_TRUE(CanTap("AwaySheet/Panel/CloseButton"));
}

// After the first tap "Go!" stands where "Claim" was: the second one must not close the window.
TEST_F(AchievementTest, ADoubleTapOnClaimKeepsTheWindowOpen) {
    WorldGuideManager::Instance().StopAllGuide();
    goals.Set(2, 60);
    UIManager::Instance().OpenWindow("Common/AchievementsGroup", UIWindowType::Normal);
    Play(1.5f);
    Node* claim = At("AchievementsGroup").GetBelow<LongList>()->CellOf(0)->Find("Button");
    Tap(*claim);
    Play(0.2f);
    Tap(*claim);
    Play(1);
    ASSERT_TRUE(UIManager::Instance().GetUIWindow("Common/AchievementsGroup"));
    Tap(*claim);
    Play(1);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/AchievementsGroup"));
}

}  // namespace
