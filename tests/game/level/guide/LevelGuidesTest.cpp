// The guides in levels, in the real kitchen.
#include "game/config/GameGuideTables.h"
#include "game/config/ItemTables.h"
#include "game/guide/tutorial/GuideNpcSay.h"
#include "game/level/guide/GGConfigManager.h"
#include "game/level/kitchen/CookComponent.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/windows/GameUIController.h"
#include "game/save/StorageCook.h"
#include "game/ui/EventDispatcher.h"
#include "tests/game/guide/GuideHole.h"
#include "tests/game/level/LevelFixture.h"

namespace {

struct LevelGuidesTest : LevelFixture {
    LevelGuidesTest() {
        guides.Reopen();
        PlayerSave().GuiderStepArray.Add(static_cast<int>(GuideStepEnum::E_BeginLv));   // else the save counts as older than the guides
    }

    // The level in which a guide begins. The one about burnt food has none: it begins when food burns.
    static int LevelOf(int group) {
        const auto& groups = GGConfigManager::Instance().Tables().GuideGroups;
        auto begins = std::ranges::find(groups, group, &GGGroup::Id)->TriggerValue1.values;
        return begins.empty() ? 1002 : begins[0];
    }
    void Begin(int group) {
        int levelId = LevelOf(group);
        PlayerSave().GameGuideData.Clear();
        for (const GGGroup& other : GGConfigManager::Instance().Tables().GuideGroups)
            if (other.Id != group) PlayerSave().GameGuideData.Set(std::to_string(other.Id), true);
        if (!level) EnterRestaurant(levelId);
        else level->Switch(levelId);
        StartLevel();
        if (group == 9) {
            auto& grill = dynamic_cast<CookComponent&>(*level->DeskCtr->GetAreaById(11));
            grill.SetSpecialPhaseTime(0, 0.1f);
            grill.SetSpecialPhaseTime(1, 0.1f);
            ASSERT_TRUE(grill.StartProcessRawFoodWork(2));
        }
        Until([this] { return guides.IsRunning(); }, 1);
    }
    const GGStep* Current() const { return guides.CurrentStep(); }
    // Does what the guide says, until it reaches this step.
    void FollowTo(int stepId) {
        Until([&] {
            if (!Current() || Current()->StepId >= stepId) return true;
            if (std::optional<Vec2> hole = GuideHole()) TapAt(*hole);
            return false;
        }, 60);
    }

    GameGuideManager& guides = GameGuideManager::Instance();
};

}  // namespace

// Whichever step is skipped or answered with taps elsewhere, the level can be played to its end.
struct EveryStepTest : LevelGuidesTest, testing::WithParamInterface<int> {};

TEST_P(EveryStepTest, LeavesTheLevelPlayable) {
    std::vector<GGStep> steps = GGConfigManager::Instance().Tables().GuideSteps;
    std::ranges::stable_sort(steps, {}, &GGStep::GroupId);
    for (const GGStep& step : steps) {
        if (LevelOf(step.GroupId) / 1000 != GetParam()) continue;
        for (bool skips : {true, false}) {
            SCOPED_TRACE(fmt::format("guide {}, step {}, {}", step.GroupId, step.StepId, skips ? "skipped" : "tapped beside"));
            Begin(step.GroupId);
            FollowTo(step.StepId);
            if (skips && guides.IsRunning()) {
                const std::string skip = "UIRoot/__GuideRoot/GuideSkip/Next";
                Play(1.1f);                          // the button isn't visible sooner
                Until([&] {
                    if (guides.IsRunning() && CanTap(skip)) Tap(skip);   // again, if the button has only just appeared
                    return !guides.IsRunning();
                }, 20);
            } else {
                for (Vec2 part : {Vec2{0.5f, 0.5f}, {0.1f, 0.9f}, {0.9f, 0.3f}}) TapAt(Screen::Instance().Size() * part);
                FollowTo(1000);
            }
            Until([&] { return !guides.IsRunning(); });
            EXPECT_TRUE(PlayerSave().GameGuideData.Get(std::to_string(step.GroupId)));
            PlayLevel();
            LeaveLevel();
            if (HasFailure()) return;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Restaurants, EveryStepTest, testing::Values(1, 2, 3, 4));

// If the guide kept this event to itself, nothing would ever open the window that follows.
TEST_F(LevelGuidesTest, ALostLevelEndsTheGuide) {
    Begin(2);
    int ended = 0;
    guides.OnGameEvent({.GuideEventType = GGEventTypeEnum::LevelFailed, .ParamId = 1, .EndAction = [&ended] { ++ended; }});
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(guides.IsRunning());
    EXPECT_TRUE(Scene().IsGameEnd());
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::FoodBurn});
    Frames(3);
    EXPECT_FALSE(guides.IsRunning()) << "no guide may begin under the window that follows";
    EXPECT_FALSE(PlayerSave().GameGuideData.Get("2")) << "the interrupted guide must come again";
}

// If the player didn't own the boost, the tap that the guide asks for would open the shop.
TEST_F(LevelGuidesTest, TheCandyGuideGivesTheCandy) {
    ClientMgr::Instance().DebugFinishLevel(2002);
    PlayerSave().BoostsData.Clear();
    Begin(13);
    FollowTo(4);
    ASSERT_TRUE(Current());
    EXPECT_EQ(GameHelper::GetBoostCount(BoostTypeEnum::E_Candy), 1);
    Play(0.6f);
    Pictures("guide-candy");
    FollowTo(1000);
    EXPECT_EQ(GameHelper::GetBoostCount(BoostTypeEnum::E_Candy), 0) << "the candy should have been used";
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/PropPurchaseUI"));
    EXPECT_TRUE(PlayerSave().GameGuideData.Get("13"));
}

TEST_F(LevelGuidesTest, SkippingTheCandyGuideRestoresTheGuestsPatience) {
    ClientMgr::Instance().DebugFinishLevel(2002);
    Begin(13);
    FollowTo(4);
    auto patience = [this] { return level->CustomerMgr->CustomerBornList.front()->GetCurrentPatienceRatio(); };
    EXPECT_LE(patience(), 0.5f);
    guides.SkipGuide();
    EXPECT_EQ(patience(), 1);
}

// The guide would go on over the window, and darken it.
TEST_F(LevelGuidesTest, ALockedBoostOpensNoWindowDuringAGuide) {
    Begin(1);
    Play(0.5f);
    Tap(level->GameUICtr->HappyCandyTS());
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/Notice3"));
}

// The skip button must not cover the hole, as over an order at the right end of the counter, or over the row of dishes above it.
TEST_F(LevelGuidesTest, TheSkipButtonDoesNotCoverTheHole) {
    for (auto [levelId, group, step] : {std::tuple{2007, 12, 4}, {2005, 17, 4}, {1003, 7, 2}, {1001, 1, 3}}) {
        EnterRestaurant(levelId);
        Begin(group);
        FollowTo(step);
        Until([] { return GuideHole().has_value(); });
        Play(1.2f);
        Pictures(fmt::format("lesson{}", group));
        Frames();
        const Node& skip = *UIRoot::Instance().mGuideRoot().Find("GuideSkip");
        Vec2 hole;
        ASSERT_TRUE(skip.Active() && Screen::Instance().ToNode(skip, *GuideHole(), hole));
        EXPECT_FALSE(skip.Rect().Contains(hole)) << group;
        EXPECT_TRUE((Rect{{}, Screen::Instance().Size()}.Contains(Screen::Instance().FromNode(skip, {})))) << group;
        guides.Reset();
        level->MapRoot->Leave();
        LeaveLevel();
    }
}

// The patty waits to be taken; the waffle and the pizza bake on once the player knows what goes on top of them.
TEST_F(LevelGuidesTest, NothingBurnsWhileThePlayerReads) {
    for (auto [group, step] : {std::pair{2, 6}, {11, 5}, {15, 5}}) {
        SCOPED_TRACE(group);
        EnterRestaurant(LevelOf(group));
        Begin(group);
        FollowTo(step);
        auto& stove = dynamic_cast<CookComponent&>(*level->DeskCtr->GetAreaById(11));
        Until([&] { return !stove.IsIdle(); });
        Play(60);
        EXPECT_EQ(Current()->StepId, step);
        EXPECT_FALSE(stove.IsOverCooked);
        FollowTo(1000);
        EXPECT_FALSE(stove.IsOverCooked);
        level->MapRoot->Leave();
        LeaveLevel();
    }
}

TEST_F(LevelGuidesTest, TheLevelsTimeStandsStillDuringAGuide) {
    Begin(9);
    FollowTo(2);                                     // the player is asked to take the food off the heat
    float before = Scene().SceneTotalElapseTime;
    Play(10);
    EXPECT_EQ(Scene().SceneTotalElapseTime, before);
}

// The chef no longer has the burnt food that the player is told to throw away.
TEST_F(LevelGuidesTest, TheKitchenCanBeUsedWhileTheTargetIsMissing) {
    Begin(9);
    FollowTo(4);
    Until([] { return GuideHole().has_value(); });
    MasterComponent::Instance()->Reset();
    Frames(2);
    EXPECT_FALSE(GuideHole());
}

TEST_F(LevelGuidesTest, TheBurntFoodGuideNeedsAFreeHand) {
    Begin(9);
    guides.Reset();                                  // ends the guide without saving it as done
    MasterComponent& chef = *MasterComponent::Instance();
    auto burn = [this] {
        EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::FoodBurn, .BurnAreaId = 11});
        Frames(3);
    };
    for (int i = 0; i < 2; ++i) level->DeskCtr->AddChildFoodToPlate(1);
    chef.RefreshHands();
    burn();
    EXPECT_FALSE(guides.IsRunning()) << "both of the chef's hands are full";
    chef.Reset();
    burn();
    EXPECT_TRUE(guides.IsRunning());
}

// The chef already stands at the grill, and has the patty before the guide waits for it.
TEST_F(LevelGuidesTest, AStepIsSkippedIfTheChefAlreadyHasTheFood) {
    Begin(2);
    FollowTo(7);
    Until([this] { return Current()->StepId == 8; }, 1);
}

// The guide is about a guest who hasn't arrived yet; until then the player can cook.
TEST_F(LevelGuidesTest, ThePlayerCanPlayOnWhileAGuideWaits) {
    Begin(12);
    FollowTo(2);
    ASSERT_TRUE(Current() && Current()->FreeClick);
    Tap("GameUI/TopGameUI/PauseButton");
    Play(30);
    EXPECT_TRUE(CanTap("Pause/__Panel/CloseButton"));
    EXPECT_EQ(Current()->StepId, 2);
    Tap("Pause/__Panel/CloseButton");
    FollowTo(4);
    Until([] { return GuideHole().has_value(); });
}

// What the guide shows lies above all windows.
TEST_F(LevelGuidesTest, APauseHidesTheGuide) {
    Begin(1);
    FollowTo(9);
    auto speaks = [] { return UIRoot::Instance().mGuideRoot().GetBelow<GuideNpcSay>(false) != nullptr; };
    EXPECT_TRUE(speaks());
    Tap("GameUI/TopGameUI/PauseButton");
    Play(1);
    EXPECT_FALSE(speaks() || UIRoot::Instance().mGuideRoot().Find("GuideSkip")->Active());
    Tap("Pause/__Panel/CloseButton");
    Until(speaks, 1);
    EXPECT_TRUE(UIRoot::Instance().mGuideRoot().Find("GuideSkip")->Active());
}

// Otherwise she would already stand there when a player who has started the level over comes to the same words.
TEST_F(LevelGuidesTest, PipComesInAgainWithTheNextTry) {
    Begin(7);
    for (int tries = 0; tries < 2; ++tries) {
        GuideNpcSay* pip = nullptr;
        Until([&pip] { return (pip = UIRoot::Instance().mGuideRoot().GetBelow<GuideNpcSay>(false)); });
        ASSERT_TRUE(pip);
        EXPECT_LT(pip->Owner().Find("Left")->Scale().x, 1);
        guides.Reset();
        Play(1);
        guides.OnGameEvent({.GuideEventType = GGEventTypeEnum::LevelStart, .ParamId = LevelOf(7)});
    }
}

TEST_F(LevelGuidesTest, AHesitantPlayerIsShownWhatIsReady) {
    guides.BlockAllGuide();
    EnterRestaurant(1001);
    StartLevel();
    auto finger = [] { return PointedAt().has_value(); };
    auto dark = [] { return UIRoot::Instance().mRoot().GetBelow<GuideMask>(false) != nullptr; };
    Until(finger, 20);                                   // a glass is ready, and a guest wants it
    Play(2.8f);
    EXPECT_FALSE(dark());
    Play(0.4f);
    EXPECT_TRUE(dark());
    EXPECT_FALSE(GuideHole()) << "the kitchen must stay usable";
    Screen::Instance().SetSize(1000, 750);
    Frames(2);
    const Vec2 place = PointedAt().value();
    TapAt({3, 3});
    EXPECT_FALSE(finger()) << "any touch must end the hint";
    Play(0.5f);
    EXPECT_FALSE(dark());
    Play(2.3f);
    EXPECT_FALSE(finger());
    Until(finger, 0.4f);
    EXPECT_LT((PointedAt().value() - place).Length(), 1) << "a hint must follow when the window's shape changes";
    Until(dark, 3.5f);
    EXPECT_FALSE(GuideHole()) << "the kitchen must stay usable the second time, too";
    level->CustomerMgr->CustomerBornList.front()->State = CustomerStateEnum::E_ReadyWalkOut;
    Frames(2);
    EXPECT_FALSE(finger()) << "the guest has left";
}
