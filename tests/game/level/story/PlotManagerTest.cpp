/*
 * Plays story scenes through their dialogue window and checks what they leave behind: the record
 * of finished scenes, the guests in the hall, rewards and points. A scene is started by its number
 * and goes on with taps, with some time in between for a line to appear or a guest to walk.
 * Configs are loaded after the restaurant has been entered, and again after each change of
 * restaurant. The loops that tap have an upper limit, so a scene that hangs fails its test instead
 * of blocking it.
 */
#include "game/level/story/PlotManager.h"

#include "engine/draw/Canvas.h"
#include "engine/motion/Figure.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/DiamondModel.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/story/PlotConfigManager.h"
#include "game/level/story/PlotProgressUIController.h"
#include "game/level/story/StoryModel.h"
#include "game/restaurant/dining/Dining.h"
#include "game/restaurant/dining/DiningNPC.h"
#include "game/save/StorageCook.h"
#include "tests/game/level/LevelFixture.h"

struct PlotManagerTest : LevelFixture {};

TEST_F(PlotManagerTest, ASceneIsShownLineByLine) {
    EnterRestaurant(1001);
    PlotConfigManager::Instance().InitConfigs();
    PlotManager& story = PlotManager::Instance();
    EXPECT_FALSE(story.StartStory(77));
    ASSERT_TRUE(story.StartStory(1));
    // Closing the window from outside ends the scene without recording it as finished.
    UIManager::Instance().CloseWindow("Common/PlotDialogue");
    EXPECT_FALSE(story.IsRunning());
    EXPECT_FALSE(story.IsStoryFinished(1)) << "the player hasn't seen the scene";
    // The second round replays a scene that is finished by then, so StartStory has to accept it
    // again.
    for (bool skips : {false, true}) {
        ASSERT_TRUE(story.StartStory(1));
        EXPECT_FALSE(story.StartStory(2)) << "one at a time";
        Play(0.5f);
        int taps = 0;
        for (; story.IsRunning() && taps < 20; ++taps) {
            if (!skips) Pictures(fmt::format("story-{}", taps));
            Tap(skips ? "PlotDialogue/PlotDialogue/SkipButton" : "PlotDialogue/PlotDialogue/BlackNextButton");
            Play(0.3f);
        }
        // Four lines with two taps each make 8; the skip button ends the scene with a single tap.
        EXPECT_EQ(taps, skips ? 1 : 8) << "each line takes one tap to be seen whole, and one to go on";
        EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/PlotDialogue"));
    }
    // The scene has been played to its end twice but is recorded once.
    EXPECT_EQ(PlayerSave().PlotData.Id.Size(), 1u);
    Play(2);
    EXPECT_EQ(MasterComponent::Instance()->SkeletonFigure->Playing()->name, "serve") << "otherwise the chef's plate hangs in the air";
}

// After each level, the restaurant's own guest is already in the hall.
TEST_F(PlotManagerTest, AGuestInTheHallSpeaksAndStays) {
    // The level decides which restaurant is entered, and the name is that of the guest who speaks
    // in the scene.
    struct {
        int levelId, scene;
        const char* name;
    } cases[] = {{1012, 19, "critic"}, {2001, 4, "poet"}, {3001, 5, "sleepwalker"}, {4001, 3, "stationmaster"}};
    for (auto [levelId, scene, name] : cases) {
        SCOPED_TRACE(name);
        EnterRestaurant(levelId);
        PlotConfigManager::Instance().InitConfigs();
        PlotManager& story = PlotManager::Instance();
        Play(0.5f);                                  // until the hall opens
        Dining& hall = Dining::Instance();
        hall.EnterDining({});
        Ref<DiningNPC> guest = hall.Guests.Find(name);
        ASSERT_TRUE(guest);
        // The guest starts out unseen, so the scene itself has to bring it fully into view before
        // the first line.
        guest->SetInside(0);                         // still in the door
        // Each call takes a path until none is left. The guest therefore cannot be given an
        // ordinary one and has to get the one reserved for its name.
        while (hall.Path.GetPath()) {}               // all seats are taken
        ASSERT_TRUE(story.StartStory(scene));
        for (int taps = 0; story.IsRunning() && taps < 100; ++taps) {
            Play(0.5f);
            // There is no line to tap while the guest walks, but the round still counts: 100
            // rounds of half a second allow for 50 seconds.
            if (story.IsWalking()) continue;
            EXPECT_EQ(guest->Owner().Get<CanvasGroup>()->Alpha, 1) << "would speak unseen";
            Pictures(fmt::format("story-{}-{}", name, taps));
            Tap("PlotDialogue/PlotDialogue/BlackNextButton");
        }
        EXPECT_FALSE(story.IsRunning());
        ASSERT_TRUE(guest) << "would vanish before the player's eyes";
        EXPECT_EQ(guest->Motion.Path().pathId, hall.Path.GetExclusivePathId(name)) << "would leave at once";
        auto guests = hall.Guests.All();
        // The scene must use the guest who is already there instead of bringing in a second one.
        // Empty references are passed over.
        EXPECT_EQ(std::ranges::count_if(guests, [name](const Ref<DiningNPC>& each) { return each && each->npcName == name; }), 1);
    }
}

// The dialogue waits for the guest, and its window takes all taps.
TEST_F(PlotManagerTest, AGuestAlsoWalksInWhileAPresentIsShown) {
    EnterRestaurant(2001);
    PlotConfigManager::Instance().InitConfigs();
    Play(0.5f);
    CommonGetRewardController::Open({{DiamondReward, 5}});
    PlotManager& story = PlotManager::Instance();
    ASSERT_TRUE(story.StartStory(4));
    for (int taps = 0; story.IsRunning() && taps < 100; ++taps) {
        Play(0.5f);
        // The present's window stays open all the while and is closed only after the scene, so the
        // walk must not depend on it.
        if (!story.IsWalking()) Tap("PlotDialogue/PlotDialogue/BlackNextButton");
    }
    EXPECT_FALSE(story.IsRunning());
    Play(1);
    Tap("CommonGetRewardNew/Button");
    StartLevel();                                    // the guest leaves
    Dining& hall = Dining::Instance();
    // Guests in the hall hold one seat each, and the loop adds the free ones. A seat that the
    // leaving guest failed to give back would be missing from both, which would make 5.
    size_t seats = hall.Guests.All().size();
    while (hall.Path.GetPath()) ++seats;
    EXPECT_EQ(seats, 6u) << "nobody would ever sit in the guest's seat again";
}

TEST_F(PlotManagerTest, AFullBarGivesItsReward) {
    StoryModel::Instance().InitConfigs();
    DiamondModel::Instance().SetDiamondNumber(0);
    EXPECT_FALSE(PlotProgressUIController::Open(99, 1));
    // This bar is full at 5 points, so 4 open the window but pay nothing.
    EXPECT_TRUE(PlotProgressUIController::Open(2, 4));
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 0);
    EXPECT_TRUE(PlotProgressUIController::Open(2, 5));
    // The diamonds are booked as soon as the bar opens; the time played afterwards only shows
    // them.
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 5);
    Play(0.6f);
    Pictures("story-bar");
    Play(1);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/RovaSprintOpenBoxUI"));
}

TEST_F(PlotManagerTest, PointsAddUpUntilTheyAreSpent) {
    StoryModel& story = StoryModel::Instance();
    EXPECT_TRUE(story.AddStoryPoint(5));
    EXPECT_TRUE(story.AddStoryPoint(3));
    // Adding nothing is refused and leaves the sum at 5 + 3 = 8.
    EXPECT_FALSE(story.AddStoryPoint(0));
    EXPECT_EQ(PlayerSave().StoryPoint, 8);
    story.ResetStoryPoint();
    EXPECT_EQ(PlayerSave().StoryPoint, 0);
}
