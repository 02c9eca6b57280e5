/*
 * Checks the chain of steps that runs when the player arrives in the lobby or on the map. Each
 * place in the chain gets a step made by the test, which records its turn and answers whether the
 * chain goes on, waits for a window, pauses, repeats the step or stops. The tests then open and
 * close windows, let time pass and compare the recorded turns with the number of places. A
 * complete run gives each place one turn and leaves the lobby free to tap.
 */
#include "game/guide/checkchain/CheckChainModel.h"

#include "engine/motion/Animator.h"
#include "game/config/Rewards.h"
#include "game/core/ServerClock.h"
#include "game/economy/EffectManager.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/CheckChain.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/lobby/worldmap/WorldPartController.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "tests/game/boot/BootFixture.h"

using enum CheckPlace;

namespace {

// Count comes from the CheckPlace enumeration, so this grows with it, and so do the expected
// numbers of turns.
constexpr int places = static_cast<int>(Count);

// Starts the game with a step that does nothing at each place, so a test replaces just the ones it
// is about. The steps are replaced before the scene changes, because the chain already runs on
// arrival, and the second of play lets that first run finish.
class CheckChainTest : public BootFixture {
protected:
    void SetUp() override {
        StartToTitle();
        for (int i = 0; i < places; ++i) SetStep(static_cast<CheckPlace>(i), [] { return false; });
        SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
        Await(SceneType::Game);
        Play(1);
    }
    // Puts a step at this place, and records each of its turns.
    void SetStep(CheckPlace place, std::function<CheckAnswer()> step) {
        CheckSteps::Replace(place, {[this, place, step] {
            // Recorded before the step runs, so a step that throws has its turn counted too.
            turns.push_back(place);
            return step();
        }});
    }
    void ReturnToLobby() {
        turns.clear();
        CheckChain::Instance()->Check();
        // Long enough for steps that answer at once, but shorter than the pauses used in these
        // tests, which are therefore still running when this returns.
        Play(0.1f);
    }
    // The lobby appears, and after a pause something is shown.
    void ReturnToAPause() {
        SetStep(CheckDressGuide, [this] {
            // The outer step answers at once with a pause, and the inner one runs when it is over.
            // A pause that is cut short leaves the counter unchanged.
            return CheckAnswer::After(0.6f, [this] {
                ++shown;
                return false;
            });
        });
        ReturnToLobby();
    }
    // A window that opened gives the answer true, which makes the chain wait until it is closed.
    static CheckAnswer Open(const char* path) { return UIManager::Instance().OpenWindow(path, UIWindowType::Normal) != nullptr; }
    static bool IsOpen(const char* path) { return UIManager::Instance().GetUIWindow(path); }
    // The default button belongs to the restaurant's lobby. On the map another one has to be
    // passed.
    void ExpectFreeLobby(const char* button = "MainUI/RightBottomUI/StartButton") {
        EXPECT_FALSE(CheckChainModel::Instance().checking());
        EXPECT_TRUE(CheckChainModel::IsLobbyFree());
        EXPECT_TRUE(CanTap(button));
    }

    std::vector<CheckPlace> turns;
    int shown = 0;
};

TEST_F(CheckChainTest, WhatWasUnpackedAppearsBeforeTheNextStep) {
    SetStep(CheckDressGuide, [] { return Open("Common/Set"); });
    ReturnToLobby();
    // The turns up to and including the step with the window. Closing it must not add any while
    // the unpacking is unfinished.
    const std::vector<CheckPlace> before = turns;
    // The empty action never reports its end, so the chain is held up until the test calls EndCur
    // and GoOn itself.
    UpdateCheckManager::Instance().Add(UpdateCheckType::deliverAnim, [] {});
    UIManager::Instance().CloseWindow("Common/Set");
    Play(3);
    EXPECT_EQ(turns, before);
    UpdateCheckManager::Instance().EndCur(UpdateCheckType::deliverAnim);
    CheckChainModel::Instance().GoOn();
    Play(0.1f);
    EXPECT_EQ(turns.size(), static_cast<size_t>(places));
}

TEST_F(CheckChainTest, TheLobbyIsFreeHoweverAStepEnds) {
    struct Case {
        const char* what;
        std::function<CheckAnswer()> step;
        bool throws = false;
    };
    // Five ways for a step to end, each tried at each place. Answering true without an open window
    // must not leave the chain waiting for something that can't be closed.
    for (const Case& each : std::vector<Case>{
             {"fails", []() -> CheckAnswer { throw std::runtime_error("no such row"); }, true},
             {"has no window", [] { return true; }},
             {"waits, and fails", [] { return CheckAnswer::After(0.3f, []() -> CheckAnswer { throw std::runtime_error("no such row"); }); }, true},
             {"is closed", [] { return Open("Common/Set"); }},
             {"opens, and fails", []() -> CheckAnswer { Open("Common/Set"); throw std::runtime_error("no such row"); }, true},
         })
        for (int i = 0; i < places; ++i) {
            SCOPED_TRACE(fmt::format("place {} {}", i, each.what));
            auto place = static_cast<CheckPlace>(i);
            SetStep(place, each.step);
            if (each.throws) ExpectLog(testing::HasSubstr("no such row"));
            ReturnToLobby();
            // Covers the pause of 0.3 seconds in the third case.
            Play(0.4f);
            if (IsOpen("Common/Set")) {
                // With the window at place i, the places 0 to i have had their turn, which makes i
                // + 1.
                EXPECT_EQ(turns.size(), i + 1u) << "the next step must wait";
                Push(Key::Escape);
                Play(0.5f);
            }
            ExpectFreeLobby();
            EXPECT_EQ(turns.size(), static_cast<size_t>(places)) << "each step must have its turn once";
            // Puts the idle step back, so that the next round tests one place alone.
            SetStep(place, [] { return false; });
            // Stops at the first failure, since a chain that is stuck would fail the remaining
            // rounds too.
            if (HasFailure()) return;
        }
}

// The game was left open overnight.
TEST_F(CheckChainTest, ANewDayRestartsTheChain) {
    constexpr uint64_t noon = 1'600'000'000'000, day = 24LL * 60 * 60 * 1000;
    // The first time differs from the day the game was started with, and the second is exactly one
    // day later. In both rounds the chain must run by itself, without a call to Check.
    for (uint64_t time : {noon, noon + day}) {
        ServerClock::Instance().SetServerTime(time);
        turns.clear();
        Play(2);
        EXPECT_THAT(turns, testing::Contains(CheckDailyBonus));
        turns.clear();
        Play(2);
        // Two more seconds on the same day must not start it again.
        EXPECT_TRUE(turns.empty()) << "only once a day";
    }
}

TEST_F(CheckChainTest, DueStepsRunOneAfterTheOther) {
    std::vector<CheckPlace> shown;
    // Listed in another order than the expected one below: the place decides the order, not the
    // moment when a step was set.
    for (CheckPlace place : {CheckDailyTask, CheckSpin, CheckSaleBag, CheckStarterPack, CheckDailyBonus})
        SetStep(place, [&shown, place] {
            shown.push_back(place);
            return Open("Common/Set");
        });
    for (int visit = 0; visit < 2; ++visit) {
        ReturnToLobby();
        while (IsOpen("Common/Set")) {
            // Due windows must come one by one and not pile up. The lobby's own windows are left
            // out of this count.
            EXPECT_EQ(UIManager::Instance().OtherUICount(CheckChainModel::LobbyWindows()), 1);
            UIManager::Instance().CloseWindow("Common/Set");
            Play(0.1f);
        }
        ExpectFreeLobby();
        // The exchange also empties the list, so the second visit is compared from the start and
        // must show the same steps again.
        EXPECT_EQ(std::exchange(shown, {}), (std::vector{CheckDailyBonus, CheckStarterPack, CheckSaleBag, CheckSpin, CheckDailyTask}));
    }
}

TEST_F(CheckChainTest, StepsThatShareAPlaceAllRun) {
    std::string shown;
    auto makeStep = [&shown](const char* what) {
        return [&shown, what] {
            shown += what;
            return Open("Common/Set");
        };
    };
    // The middle step has nothing to show, so closing the first window must lead straight to the
    // third step.
    CheckSteps::Replace(CheckSeasonNotice, {makeStep("harvest "), [] { return false; }, makeStep("snow ")});
    ReturnToLobby();
    // The loop closes two windows. The check after it makes sure that the second closing didn't
    // start the place from its beginning.
    for (const char* expected : {"harvest ", "harvest snow "}) {
        EXPECT_EQ(shown, expected);
        UIManager::Instance().CloseWindow("Common/Set");
        Play(0.1f);
    }
    ExpectFreeLobby();
    EXPECT_EQ(shown, "harvest snow ");
}

// As when several sales are due.
TEST_F(CheckChainTest, AStepWithMoreToShowRunsAgain) {
    int left = 3;
    SetStep(CheckSaleBag, [&left]() -> CheckAnswer {
        if (left == 0) return false;
        --left;
        Open("Common/Set");
        // After its window has closed, the same step is asked again and not the next place.
        return CheckAnswer::More();
    });
    ReturnToLobby();
    for (int next : {2, 1, 0}) {
        EXPECT_EQ(left, next);
        UIManager::Instance().CloseWindow("Common/Set");
        Play(0.1f);
    }
    ExpectFreeLobby();
    // This place has four turns, three with a window and a last one that answers false. The others
    // have one each, so the total is places - 1 + 4.
    EXPECT_EQ(turns.size(), places + 3u) << "and then the others must follow";
}

// Such as a present that is still being requested from the server: it comes before the others.
TEST_F(CheckChainTest, TheNextStepWaitsForAnExpectedWindow) {
    // The chain waits as long as this pointer is held. The step itself answers false, so nothing
    // else keeps the chain from going on.
    std::shared_ptr<const void> window;
    SetStep(TheFirstCheck, [&window] {
        window = CheckChainModel::Instance().ExpectWindow();
        return false;
    });
    ReturnToLobby();
    EXPECT_EQ(turns, std::vector{TheFirstCheck});
    // Giving up the pointer is enough to continue, without a window or another call.
    window.reset();                                  // the window doesn't come after all
    Play(0.1f);
    ExpectFreeLobby();
    EXPECT_EQ(turns.size(), static_cast<size_t>(places));
}

TEST_F(CheckChainTest, TheNextStepWaitsUntilAPresentHasLanded) {
    SetStep(TheFirstCheck, [] {
        EffectManager::Instance().FlyReward(DiamondReward, 5, {}, 0.8f);
        return false;
    });
    ReturnToLobby();
    EXPECT_EQ(turns, std::vector{TheFirstCheck}) << "a window would cover its way";
    Play(3);
    ExpectFreeLobby();
    EXPECT_EQ(turns.size(), static_cast<size_t>(places));
}

// The restaurant would brighten for a moment.
TEST_F(CheckChainTest, AWindowWhosePresentHasLandedIsFollowedAtOnce) {
    SetStep(TheFirstCheck, [] { return Open("Common/Set"); });
    ReturnToLobby();
    EffectManager::Instance().FlyReward(DiamondReward, 5, {}, 0.8f);
    // The present lands while the window is still open, so the flight must not delay the chain any
    // further after the closing.
    Play(1.9f);
    UIManager::Instance().CloseWindow("Common/Set");
    Play(0.1f);
    EXPECT_EQ(turns.size(), static_cast<size_t>(places));
}

// The restaurant's own news comes last.
TEST_F(CheckChainTest, TheRestaurantsNewsFollowsTheChain) {
    auto& news = UpdateCheckManager::Instance();
    std::string shown;
    auto addNews = [&](UpdateCheckType type, const char* what) {
        // Each piece of news ends itself with EndCur. Without that the next one wouldn't get its
        // turn.
        news.Add(type, [&, type, what] {
            shown += what;
            news.EndCur(type);
        });
    };
    SetStep(CheckDailyTask, [] { return Open("Common/Set"); });
    addNews(UpdateCheckType::deliver, "van ");
    addNews(UpdateCheckType::reputation, "fame ");
    ReturnToLobby();
    // Both pieces of news were added before the chain ran, and must still wait while the step's
    // window is open.
    EXPECT_EQ(shown, "");
    UIManager::Instance().CloseWindow("Common/Set");
    Play(3);
    ExpectFreeLobby();
    EXPECT_EQ(shown, "van fame ");
}

TEST_F(CheckChainTest, ReturningToTheLobbyEndsAPause) {
    SetStep(CheckClientMail, [] { return CheckAnswer::After(1, [] { return false; }); });
    ReturnToLobby();
    Open("Common/Set");
    Play(0.5f);
    // The pause catches taps, even those on a window that opened during it.
    EXPECT_FALSE(CanTap("Set/__Panel/CloseButton"));
    // The restarted chain drops the old pause and then waits for the open window, so no new pause
    // begins and the window can be used.
    ReturnToLobby();
    EXPECT_TRUE(CanTap("Set/__Panel/CloseButton"));
}

TEST_F(CheckChainTest, TheChainWaitsForOpenWindows) {
    Open("Common/Set");
    ReturnToLobby();
    EXPECT_TRUE(turns.empty());
    UIManager::Instance().CloseWindow("Common/Set");
    Play(0.1f);
    EXPECT_EQ(turns.size(), static_cast<size_t>(places));

    // With two windows open, the chain continues when both are closed.
    SetStep(CheckClientMail, [] { return Open("Common/Set"); });
    ReturnToLobby();
    UIManager::Instance().OpenWindow("Common/PrivacyPolicy", UIWindowType::PopupTip);
    // The step's own window is still open beneath this one, so the chain must stay at the same
    // place.
    UIManager::Instance().CloseWindow("Common/PrivacyPolicy");
    Play(0.1f);
    EXPECT_EQ(turns.back(), CheckClientMail);

    // The player has left the lobby in the meantime, and comes back.
    ClientMgr::Instance().SetInGame(true);
    // Closing the last window normally continues the chain, but not while the player is in a
    // level.
    UIManager::Instance().CloseWindow("Common/Set");
    Play(0.1f);
    EXPECT_EQ(turns.back(), CheckClientMail);
    ClientMgr::Instance().SetInGame(false);
    SetStep(CheckClientMail, [] { return false; });
    ReturnToLobby();
    ExpectFreeLobby();
    EXPECT_EQ(turns.size(), static_cast<size_t>(places));

    // Nothing opens while the curtain falls.
    SetStep(CheckClientMail, [] { return Open("Common/Set"); });
    ReturnToLobby();
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    // The scene change has begun, so this closing must not lead to the next step either.
    UIManager::Instance().CloseWindow("Common/Set");
    Frames(2);
    EXPECT_EQ(turns.back(), CheckClientMail);
}

TEST_F(CheckChainTest, APauseCatchesTapsAndARestartEndsIt) {
    ReturnToAPause();
    EXPECT_FALSE(CanTap("MainUI/RightBottomUI/StartButton"));
    // Restarts the chain in the middle of the pause. The step that belonged to the first pause
    // must be dropped, or the counter would reach 2.
    ReturnToLobby();
    Play(1);
    EXPECT_EQ(shown, 1);
    ExpectFreeLobby();

    // Unlike false, this answer ends the run: the lobby becomes free at once, and the places after
    // this one get no turn.
    SetStep(CheckDressGuide, [] { return CheckAnswer::Rest(); });
    ReturnToLobby();
    ExpectFreeLobby();
    EXPECT_EQ(turns.back(), CheckDressGuide);

    // If a level begins again at once, the lobby's steps are skipped.
    CheckChainModel::Instance().NoCheck21 = true;
    // The flag holds for one run. The second call finds it cleared and runs the steps again.
    ReturnToLobby();
    EXPECT_TRUE(turns.empty());
    ReturnToLobby();
    EXPECT_FALSE(turns.empty());
}

// Players have half a second to open something. What the van has brought waits for the restaurant.
TEST_F(CheckChainTest, OnTheMapTheChainBeginsWhenThePlayerHasClosedTheirWindow) {
    // This would hold up the chain in the restaurant, because it never reports its end. On the map
    // it must not.
    UpdateCheckManager::Instance().Add(UpdateCheckType::deliverAnim, [] {});
    SceneFsm::Instance().ChangeScene(EnterWorldParm{.WorldId = 1});
    Await(SceneType::World);
    turns.clear();
    Open("Common/Set");
    // Twice the half second that players have, so it's the open window that holds the chain back.
    Play(1);
    EXPECT_TRUE(turns.empty());
    UIManager::Instance().CloseWindow("Common/Set");
    Play(0.1f);
    ExpectFreeLobby("MainUI/LeftBottomUI/ResidentGroup/ReturnButton");
    EXPECT_EQ(turns.size(), static_cast<size_t>(places));
}

// Slow pictures keep it closed.
TEST_F(CheckChainTest, NothingOpensBehindTheWipe) {
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    // The scene is already Game before the change, so waiting for Game alone could end too early.
    Await(SceneType::Loading);
    Await(SceneType::Game);
    turns.clear();
    // The wipe is told in each frame that the scene has changed, which keeps it closed. The chain
    // must wait for the wipe, not for a fixed time after the scene has loaded.
    for (int frame = 0; frame < 90; ++frame) {
        UIRoot::Instance().Wipe()->SceneChanged();   // so it stays closed
        Frames();
    }
    EXPECT_TRUE(turns.empty());
    Play(1);
    EXPECT_EQ(turns.size(), static_cast<size_t>(places));
}

// Its pictures may take long to load.
TEST_F(CheckChainTest, OnTheMapANewRestaurantOpensInSightAndBeforeTheChain) {
    SceneFsm::Instance().ChangeScene(EnterWorldParm{.WorldId = 1, .OpenAnimationMapId = 1});
    Await(SceneType::World);
    turns.clear();
    SceneWipe& wipe = *UIRoot::Instance().Wipe();
    Animator& house = *WorldController::Instance()->Part(1)->Owner().Get<Animator>();
    for (int frame = 0; frame < 200; ++frame) {
        wipe.SceneChanged();                         // so it stays closed
        Frames();
    }
    // The house must not begin its animation behind the closed wipe, where the player couldn't see
    // it.
    EXPECT_EQ(house.State(), "light");
    EXPECT_TRUE(turns.empty());
    // By now the wipe has let the house begin to open, but the chain still waits for the animation
    // to finish.
    Play(1.7f);
    EXPECT_EQ(house.State(), "open");
    EXPECT_TRUE(turns.empty());
    Play(1);
    EXPECT_EQ(turns.size(), static_cast<size_t>(places));
}

// Otherwise a guide would lie over the window, and take all its taps.
TEST_F(CheckChainTest, AWindowOpenedDuringAPauseComesFirst) {
    ReturnToAPause();
    Open("Common/Set");
    // The pause of 0.6 seconds would be over by now. The open window holds back its step, and the
    // window can be tapped because the pause no longer catches taps.
    Play(1);
    EXPECT_EQ(shown, 0);
    EXPECT_TRUE(CanTap("Set/__Panel/CloseButton"));
    UIManager::Instance().CloseWindow("Common/Set");
    Play(1);
    // The step was put off and not dropped, so it runs once after the closing.
    EXPECT_EQ(shown, 1);
    ExpectFreeLobby();
}

// For example because its season has ended.
TEST_F(CheckChainTest, TheChainContinuesWhenAGuidesButtonDisappears) {
    Node& button = *UIManager::Instance().GetUIWindow("Common/MainUI")->Owner().FindBelow("StartButton");
    SetStep(CheckActivityButtonGuide, [&button] {
        // The guide isn't a window that the player could close. If its target vanished without
        // ending it, the chain would wait forever.
        return WorldGuideManager::Instance().TryShowGuide({.step = GuideStepEnum::E_HourlyBonus, .target = button, .callback = [] {}});
    });
    ReturnToLobby();
    EXPECT_EQ(turns.back(), CheckActivityButtonGuide);
    button.SetActive(false);
    Play(0.1f);
    EXPECT_EQ(turns.size(), static_cast<size_t>(places));
}

TEST_F(CheckChainTest, TheBackKeyOffersToQuit) {
    Push(Key::Escape);
    Play(0.5f);
    EXPECT_TRUE(CanTap("Notice/__Panel/CancelButton"));
    Picture("quit.png");
    // The second press answers the question with no: it closes the notice, and the lobby is free
    // again.
    Push(Key::Escape);
    Play(0.5f);
    ExpectFreeLobby();
}

}  // namespace
