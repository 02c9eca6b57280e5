/*
 * Drives WorldGuideManager with small scenes built from XML, a guide aimed at one of their nodes,
 * and queued taps. What happened is read from three places: the text that the guide's callbacks
 * leave in heard, the manager's own state, and the mask under the guide root. Taps and fades need
 * frames to take effect, so the tests let time run between an action and its check.
 */
#include "game/guide/tutorial/WorldGuideManager.h"

#include "engine/draw/Screen.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/Presents.h"
#include "game/guide/tutorial/GuideMask.h"
#include "game/save/StorageCook.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "platform/Away.h"
#include "tests/game/ui/WindowFixture.h"

namespace {

struct WorldGuideManagerTest : WindowFixture {
    WorldGuideManagerTest() { GameConfigManager::InitConfigs(); }

    // The two callbacks leave different words in heard, so a test can tell which one ran; if heard
    // was cleared before and is still empty, neither did.
    WorldGuideData GuideTo(Node& target) {
        WorldGuideData guide;
        guide.step = GuideStepEnum::E_HourlyBonus;
        guide.target = target;
        guide.tutorialId = 4012;
        guide.callback = [this] { heard = "done"; };
        guide.callbackOutside = [this] { heard = "elsewhere"; };
        return guide;
    }
    // Down and Up are queued at the same pixel and take effect when frames run. That is why a case
    // below can still destroy the target in the frame of its tap. The offset is added before the
    // conversion to pixels, in the node's own units.
    static void TapAt(Node& node, Vec2 beside = {}) {
        Vec2 pixel = Screen::Instance().FromNode(node, node.Rect().Center() + beside);
        Input::Instance().Add({Input::Action::Down, 0, pixel, {}});
        Input::Instance().Add({Input::Action::Up, 0, pixel, {}});
    }
    static GuideMask* Mask() { return UIRoot::Instance().mGuideRoot().GetBelow<GuideMask>(false); }

    WorldGuideManager& guides = WorldGuideManager::Instance();
    std::string heard;
};

}  // namespace

// However a guide ends, the screen is free again, and only the right one of the two callbacks has run.
TEST_F(WorldGuideManagerTest, HoweverAGuideEndsTheScreenIsFreeAgain) {
    using Change = std::function<void(WorldGuideData&)>;
    // Each row is one way for a guide to end, or not to. In the expected text, "still there" means
    // that the guide is running, and an empty text that it went without a callback. Being finished
    // is a separate matter: a guide that came too late reports "elsewhere" and still counts as
    // finished, while one that is not to be saved reports "done" and does not.
    struct {
        const char* name;
        Change change;
        std::function<void(Node& target)> happens;
        std::string heard;
        bool finished;
    } cases[] = {
        {"tap in the hole", {}, [](Node& target) { TapAt(target); }, "done", true},
        {"not to be saved", [](auto& guide) { guide.isSave = false; }, [](Node& target) { TapAt(target); }, "done", false},
        {"tap beside it", {}, [](Node& target) { TapAt(target, {300, 0}); }, "still there", false},
        {"tap beside it, unforced", [](auto& guide) { guide.forceGuide = false; }, [](Node& target) { TapAt(target, {300, 0}); }, "elsewhere", false},
        {"any tap will do", [](auto& guide) { guide.fullClick = true; }, [](Node& target) { TapAt(target, {300, 0}); }, "done", true},
        {"taps do not count", [](auto& guide) { guide.enableClick = false; }, [](Node& target) { TapAt(target); }, "still there", false},
        {"by itself", [](auto& guide) { guide.autoClickTime = 0; }, [](Node&) {}, "done", true},
        {"too late", [](auto& guide) { guide.maxWaitTime = 0.01f; }, [](Node&) {}, "elsewhere", true},
        {"its target is hidden", {}, [](Node& target) { target.Parent()->SetShown(false); }, "", false},
        {"its target goes", {}, [](Node& target) { target.Destroy(); }, "", false},
        {"it goes in the frame of the tap", {}, [](Node& target) { TapAt(target); target.Destroy(); }, "", false},
        {"a payment sheet opens over it, and closes", {}, [this](Node&) {
             Away::Instance().Leave({.Title = "Pay?"}, {});
             Frames();
             Tap("AwaySheet/Panel/CloseButton");
         }, "still there", false},
        {"a window opens over it", {}, [](Node&) { NoticeController::Open(UIManager::Instance(), {.DescString = "?"}); }, "", false},
    };
    for (auto& each : cases) {
        SCOPED_TRACE(each.name);
        Node& scene = FromXml("<canvas name='Scene'><button name='Play' size='200 90'/></canvas>");
        Frames(2);
        WorldGuideData guide = GuideTo(*scene.Find("Play"));
        // Rows without a change hold an empty std::function, and calling that would throw.
        if (each.change) each.change(guide);
        heard.clear();
        ASSERT_TRUE(guides.TryShowGuide(guide));
        EXPECT_FALSE(guides.TryShowGuide(guide)) << "one at a time";
        Play(0.5f);                                  // earlier taps don't count
        each.happens(*scene.Find("Play"));
        Frames(3);
        EXPECT_EQ(guides.IsRunning() ? "still there" : heard, each.heard);
        guides.HideGuide();
        // The mask may still exist here while it fades, but it must already let taps through.
        EXPECT_FALSE(Mask() && Mask()->TakesTaps());
        EXPECT_EQ(guides.IsFinished(guide.step), each.finished);
        // The same guide must be able to come again exactly if it is unfinished and its target is
        // still usable. The order matters: the checks of scene, target and front window come
        // first, so TryShowGuide is not reached with a target that is gone, hidden or covered.
        // After "tap beside it" both sides are true; after "tap in the hole" the guide is refused
        // as finished.
        EXPECT_EQ(scene.Alive() && scene.Find("Play") && scene.Shown() && !UIManager::Instance().Front() && guides.TryShowGuide(guide),
                  !each.finished && each.heard != "");
        // The check above may have opened the guide once more.
        guides.HideGuide();
        // All rows use the same step, so one that is finished would make the manager refuse the
        // guide in the next row.
        PlayerSave().GuiderStepArray.Clear();
        UIManager::Instance().CloseAllWindows();
        scene.Destroy();
        Play(0.5f);
        EXPECT_FALSE(Mask()) << "the screen stays dark";
    }
}

TEST_F(WorldGuideManagerTest, TheHoleFollowsItsTarget) {
    Node& scene = FromXml("<canvas name='Scene'><node name='Spot'/></canvas>");
    Node& spot = *scene.Find("Spot");
    Frames(2);
    // The hole is as wide as it is high, with half the target's longer side as its radius: 200 by
    // 90 gives 100. An empty target with an offset of -60 would fall below zero and gets the
    // minimum of 40. For the target at 1000 the center moves in to 567, which puts the hole's
    // right edge at 667.
    struct {
        Vec2 at, size;
        float radiusOffset;
        Vec2 center, half;
    } cases[] = {{{100, 50}, {200, 90}, 0, {100, 50}, {100, 100}},
                 {{100, 50}, {0, 0}, -60, {100, 50}, {40, 40}},      // the hole must be large enough to hit
                 {{1000, 50}, {200, 90}, 0, {567, 50}, {100, 100}}};   // the target is off the screen
    for (auto& each : cases) {
        // The guide starts on a small spot in the middle, and the real size and place are set
        // afterwards. A hole measured once at the start would fail here.
        spot.SetLocal({});
        spot.SetSize({10, 10});
        WorldGuideData guide = GuideTo(spot);
        guide.radiusOffset = each.radiusOffset;
        ASSERT_TRUE(guides.TryShowGuide(guide));
        spot.SetSize(each.size);                     // as in a window that pops in
        spot.SetLocal(each.at);
        Play(1.5f);
        EXPECT_LT((Mask()->Center() - each.center).Length(), 1) << each.center.x;
        EXPECT_LT((Mask()->HalfSize() - each.half).Length(), 1) << Mask()->HalfSize().x;
        guides.HideGuide();
    }
}

TEST_F(WorldGuideManagerTest, AnExperiencedPlayerGetsNoBeginnersGuides) {
    EXPECT_FALSE(guides.IsFinished(GuideStepEnum::E_BeginLv));
    ClientMgr::Instance().DebugFinishLevel(1014);
    // None of these lessons has been shown in this test; they count as finished because of the
    // levels alone.
    for (GuideStepEnum step : {GuideStepEnum::E_BeginLv, GuideStepEnum::E_Target2, GuideStepEnum::E_DoubleProfit})
        EXPECT_TRUE(guides.IsFinished(step));
    EXPECT_FALSE(guides.IsFinished(GuideStepEnum::E_UnlockFirstMap)) << "that guide is still to come";
    EXPECT_TRUE(PlayerSave().GameGuideData.Get("2"));
}

// The lobby's pop-ups wait for a guide that is about to come, but not for ever.
TEST_F(WorldGuideManagerTest, AnAnnouncementExpires) {
    guides.Announce(GuideStepEnum::E_HourlyBonus);
    EXPECT_EQ(guides.CurrentStep(), GuideStepEnum::E_HourlyBonus);
    // A guide without a target cannot be shown, and the refusal must also take back the
    // announcement.
    EXPECT_FALSE(guides.TryShowGuide({.step = GuideStepEnum::E_HourlyBonus}));
    EXPECT_EQ(guides.CurrentStep(), GuideStepEnum::None) << "a refused guide must no longer count as announced";
    guides.Announce(GuideStepEnum::E_HourlyBonus);
    Play(5);
    EXPECT_EQ(guides.CurrentStep(), GuideStepEnum::None) << "the announced guide never came";
}

// A present would open under the guide's dark mask, where no tap reaches it, or cover what the lesson points at next.
TEST_F(WorldGuideManagerTest, APresentWaitsUntilTheLessonIsOver) {
    Node& scene = FromXml("<canvas name='Scene'><button name='Play' size='200 90'/></canvas>");
    Frames(2);
    ASSERT_TRUE(guides.TryShowGuide(GuideTo(*scene.Find("Play"))));
    std::string present;
    // The text is put together when the present opens, so "after done" also proves that the
    // lesson's callback ran before it.
    Presents::Show([&] { present = "after " + heard; });
    TapAt(*scene.Find("Play"));                      // the second half of a double tap that has led here: too soon to count
    Frames(3);
    EXPECT_EQ(present, "");
    Play(0.5f);
    TapAt(*scene.Find("Play"));
    Play(1);                                         // the lesson goes on in another window
    WorldGuideData next = GuideTo(*scene.Find("Play"));
    // The first guide has finished its own step, so the lesson can go on only under another one.
    next.step = GuideStepEnum::E_Spin;
    EXPECT_TRUE(guides.TryShowGuide(next));
    // This is longer than the pause after which a present comes at the end of the test, so it is
    // the running guide that holds it back.
    Play(3);
    EXPECT_EQ(present, "");
    TapAt(*scene.Find("Play"));
    // The present comes a while after the last guide: later than the second that lay between the
    // two guides, but within 2.1 seconds.
    Play(2.1f);
    EXPECT_EQ(present, "after done");
}
