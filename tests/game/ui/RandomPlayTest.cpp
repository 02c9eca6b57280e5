// Random taps while windows open and close at random: the game must stay usable, and the player must get each reward exactly once.
#include "engine/draw/Canvas.h"
#include "engine/ui/Controls.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/TipRewardController.h"
#include "game/services/ItemChange.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIRoot.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/ui/windows/WindowChef.h"
#include "tests/game/ui/WindowFixture.h"

namespace {

// Holds the random actions and the books kept about them. Rewards are counted here when they are
// given, and the test compares these counts with the game's own at the end.
class RandomPlayTest : public WindowFixture {
protected:
    RandomPlayTest() {
        GameConfigManager::InitConfigs();
        UIRoot::Instance();
    }

    int RandomBelow(int count) { return static_cast<int>(chance() % static_cast<unsigned>(count)); }

    void OpenSomething() {
        // Callbacks of windows that are still open also lead here. Without this line they could
        // open new ones while the test is trying to close everything.
        if (ends) return;
        switch (RandomBelow(8)) {
            case 0: return Ask();
            case 1: return TipBoxController::ShowTipMsg("Tap food to serve it.", scene);
            // This tip just shows rewards. They are not added to diamonds, so the final count
            // would fail if the tip paid them out.
            case 2: TipRewardController::ShowTipMsg(CommonUtils::RewardStringToData("201,50#101,3"), scene); return;
            case 3: return WaitingManager::Instance().OpenWindow(static_cast<float>(1 + RandomBelow(5)), 0.5f);
            case 4: return Block();
            case 5: return CommonUtils::ShowCommonTip("UI_button_ok");
            case 6: return WaitingManager::Instance().CloseWindow();
            default: return Reward();
        }
    }
    void Block() {
        // The catcher is already up, so close it instead of opening it twice.
        if (At("UIRoot/CloseCatcher").Active()) return BubbleCloseButtonController::Close();
        BubbleCloseButtonController::Open(UIRoot::Instance(), [this] { OpenSomething(); }, 0.2f, RandomBelow(2) == 0);
    }
    void Ask() {
        // The OK button opens another window from inside the closing of this one, which is the
        // order of events most likely to upset the window list.
        NoticeUIData data{.DescString = "Again?", .OKCallback = [this] { OpenSomething(); }, .HasCancelButton = RandomBelow(2) == 0};
        data.NoTweenClose = RandomBelow(3) == 0;
        data.IsHighSortingOrder = RandomBelow(3) == 0;
        NoticeController::Open(windows, std::move(data));
    }
    void Reward() {
        int count = 1 + RandomBelow(9);
        // The reward is paid before its window opens, so closing or clearing the window must
        // neither lose nor repeat it.
        CommonUtils::AddReward(101, count, {});
        diamonds += count;
        RewardList got;
        got[101] = count;
        // The number is taken when the callback is made, so each window reports under its own
        // number however late it ends.
        CommonGetRewardController::Open(got, [this, number = shown++] { ++ended[number]; });
    }
    void CloseSomething() {
        static constexpr const char* paths[] = {"Common/Notice", "Common/TipBox", "Common/TipReward", "Common/Waiting", "Common/CommonGetRewardNew"};
        const char* path = paths[RandomBelow(std::size(paths))];
        UIWindow* window = windows.GetUIWindow(path);
        // A window can close itself or be closed by the manager, and both ways must work at any
        // moment, even during its opening.
        if (window && RandomBelow(2) == 0) window->Close();
        else if (window) windows.CloseWindow(path, path != std::string("Common/Waiting"));   // the game hides that one
    }
    void TapSomewhere() {
        Vec2 size = Screen::Instance().Size(),
             at{static_cast<float>(RandomBelow(static_cast<int>(size.x))), static_cast<float>(RandomBelow(static_cast<int>(size.y)))};
        // Half of all taps are meant for a button.
        std::vector<Button*> buttons = UIRoot::Instance().Owner().GetAllBelow<Button>(false);
        // The check for an empty list must come first, because RandomBelow(0) would divide by
        // zero.
        if (!buttons.empty() && RandomBelow(2) == 0)
            at = Screen::Instance().FromNode(buttons[static_cast<size_t>(RandomBelow(static_cast<int>(buttons.size())))]->Owner(), {});
        Input::Instance().Add({Input::Action::Down, 0, at, {}});
        Frames();
        // The release is handled in a later frame, so other things can happen to the button
        // between press and release.
        Input::Instance().Add({Input::Action::Up, 0, at, {}});
    }
    void ExpectThatWhatTakesTapsIsVisible() {
        // Fades get time to end, since a half-faded window would give a false alarm.
        Play(0.3f);
        for (Button* button : UIRoot::Instance().Owner().GetAllBelow<Button>(false))
            EXPECT_TRUE(CanvasGroup::AlphaOf(button->Owner()) > 0 || !CanTap(button->Owner())) << button->Owner().Path();
        // The chef is a sibling of the panel and not its child, so it does not fade with the panel
        // by itself. The two must have the same alpha.
        for (WindowChef* chef : UIRoot::Instance().Owner().GetAllBelow<WindowChef>(false))
            EXPECT_EQ(CanvasGroup::AlphaOf(chef->Owner()), CanvasGroup::AlphaOf(*chef->Owner().Parent()->Find("__Panel"))) << "the chef beside it";
    }
    void ChangeScene() {
        windows.ShowLoading();
        // Windows must be gone as soon as this returns, because the check follows before any frame
        // runs. The loading screen covers the change.
        windows.ClearAllWindows();
        EXPECT_EQ(UIRoot::Instance().mRoot().ChildCount(), 0) << "a window was left behind";
        Frames(3);
        windows.HideLoading();
    }

    // A fixed seed repeats the same sequence of choices, so a failure can be reproduced. Any added
    // or removed call of RandomBelow changes everything after it.
    std::minstd_rand chance{7};
    UIManager& windows = UIManager::Instance();
    Node& scene = FromXml("<canvas name='Scene'><button name='Play' size='200 90'/></canvas>");
    int diamonds = 0, shown = 0;
    bool ends = false;
    // How often each reward window has reported its end, by its number.
    std::map<int, int> ended;
};

TEST_F(RandomPlayTest, NothingStaysInTheWayAndNothingIsLost) {
    // Stops at the first failure, because later steps would just repeat its effects.
    for (int step = 0; step < 10'000 && !HasFailure(); ++step) {
        // The limits add up: 35% open, 25% close, 38% tap and 2% change the scene. For example, 59
        // closes something and 60 taps.
        int what = RandomBelow(100);
        if (what < 35) OpenSomething();
        else if (what < 60) CloseSomething();
        else if (what < 98) TapSomewhere();
        else ChangeScene();
        // About one frame in ten is a long one of 0.3 seconds, which can skip over most of a fade.
        Frames(1, RandomBelow(10) == 0 ? 0.3f : 1 / 60.0f);
        if (step % 20 == 0) ExpectThatWhatTakesTapsIsVisible();
    }
    // From here on windows are only closed, so all rewards must come to their end.
    ends = true;
    // Repeats until every reward shown has reported its end. The limit of two rounds for each
    // keeps a lost callback from hanging the test, and the count below then fails.
    for (int round = 0; round < 2 * shown && static_cast<int>(ended.size()) < shown; ++round) {
        ChangeScene();
        Frames(3);
    }
    ChangeScene();
    Play(6);
    // The scene's own button must be within reach again, with no leftover window or catcher above
    // it.
    Tap("Scene/Play");
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), diamonds);
    EXPECT_EQ(static_cast<int>(ended.size()), shown);
    // The size alone would not reveal a reward that ended twice.
    for (auto [number, times] : ended) EXPECT_EQ(times, 1) << number;
}

}  // namespace
