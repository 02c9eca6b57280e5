/*
 * Checks the intro that presents a level's goals over the HUD, lets them fly to their places there
 * and then reports that the level may begin. Open starts a level through HudFixture and counts the
 * intro's callback in begun. The tests advance the time in measured steps and compare the flying
 * signs with the positions that GameUIController gives for its icons.
 */
#include "game/level/windows/GameTargetShowUIController.h"

#include "game/config/LocaleConfigManager.h"
#include "tests/game/level/windows/HudFixture.h"

namespace {

struct GameTargetShowUIControllerTest : HudFixture {
    void Open(CopyConfig rules) {
        Begin(std::move(rules));
        intro = GameTargetShowUIController::Open(level, [this] { ++begun; });
        ASSERT_TRUE(intro);
    }
    Ref<GameTargetShowUIController> intro;
    int begun = 0;
};

TEST_F(GameTargetShowUIControllerTest, GoalsFlyToTheHudBeforeTheLevelBegins) {
    LocaleConfigManager::Instance().InitConfigs();
    FromXml("<canvas name='Room'><image name='Wall' anchor='fill' color='#9fd0c0'/></canvas>");
    struct {
        int limit, value;
        const char* number;                          // of the last goal: none beside "No burnt food"
        Vec2 (GameUIController::*place)() const;
    } cases[] = {{0, 0, "x350", nullptr}, {1, 1, "", &GameUIController::GetLimitPos}, {5, 6, "x6", &GameUIController::GetLimitAchieveIconPos}};
    for (auto& each : cases) {
        begun = 0;
        Open({.LevelPassValue = 350, .LevelFailType = each.limit, .FailValue = each.value, .TimeOut = 90});
        Node& root = *intro->Owner().Find("Root");
        // A null place marks a level without a limit, so there is one goal. Each goal has two
        // labels: with two goals there are 4, and index 2 holds the number of the last one.
        size_t goals = each.place ? 2 : 1;
        ASSERT_EQ(root.GetAllBelow<Label>().size(), goals * 2);
        EXPECT_EQ(root.Find("TargetCell/IconImage/CountText")->Get<Label>()->Text(), "x350");
        EXPECT_EQ(root.Find("TargetCell/TitleText")->Get<Label>()->Text(), "Coins to earn");
        EXPECT_EQ(root.GetAllBelow<Label>()[goals * 2 - 2]->Text(), each.number);
        for (int i = 0; i < 5; ++i) Frames(1, 0.25f);    // steps that end exactly with the time
        Picture(fmt::format("goal{}.png", each.limit));
        EXPECT_TRUE(root.Active());
        Frames(1, 0.3f);
        EXPECT_FALSE(root.Active());
        EXPECT_EQ(begun, 0);
        Play(0.45f);
        Picture(fmt::format("goal{}-flies.png", each.limit));
        Play(0.43f);
        // The first child is skipped; those after it are the flying signs, the main goal before
        // the limit.
        std::vector<Node*> signs(intro->Owner().Children().begin() + 1, intro->Owner().Children().end());
        ASSERT_EQ(signs.size(), goals);
        // With one goal the second entry is null, and the loop below stops before it.
        std::vector places{&GameUIController::GetMainTargetGroupIconPos, each.place};
        for (size_t i = 0; i < goals; ++i) EXPECT_LT((signs[i]->World() - (*level.GameUICtr.*places[i])()).Length(), 0.4f) << each.limit;
        Play(0.5f);
        EXPECT_EQ(begun, 1);
        EXPECT_FALSE(intro);
    }
}

TEST_F(GameTargetShowUIControllerTest, ARestartReplacesTheIntro) {
    Open({.LevelPassValue = 10});
    Play(1.6f);
    Open({.LevelPassValue = 10});
    Play(1.6f);
    // By now 3.2 s have passed since the first Open, long enough for a whole intro, so a zero
    // shows that the replaced one no longer calls back.
    EXPECT_EQ(begun, 0);
    Play(1);
    EXPECT_EQ(begun, 1);
}

}  // namespace
