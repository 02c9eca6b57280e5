/*
 * Plays through the queue of reward windows and the bar on which rewards fly to their counters,
 * using taps and played time. Requests are shown one after the other, and each must call back
 * exactly once, in the order of asking, whether its window was tapped away, closed from outside or
 * never opened. While a scene changes, the queue has to wait. The tests give each request a short
 * name that serves as the window's text and is added to a string at the end, so both the visible
 * request and the order of endings can be read off.
 */
#include "game/economy/CommonGetRewardController.h"

#include "engine/draw/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/CommonGetRewardTopController.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/ItemController.h"
#include "game/economy/TopUIController.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIRoot.h"
#include "tests/game/ui/WindowFixture.h"

namespace {

class CommonGetRewardControllerTest : public WindowFixture {
protected:
    // The configs must be there before the first request, which looks up its rewards in them.
    CommonGetRewardControllerTest() { GameConfigManager::InitConfigs(); }
    static RewardList List(std::initializer_list<std::pair<int, int>> rewards) {
        RewardList list;
        for (auto [id, count] : rewards) list[id] = count;
        return list;
    }
    void Open(const char* name, const RewardList& rewards) {
        CommonGetRewardController::Open(rewards, [this, name] { ended += name; }, name);
    }
    Node* Window() {
        auto* window = windows.GetUIWindow("Common/CommonGetRewardNew");
        return window ? &window->Owner() : nullptr;
    }
    std::string Shown() { return Window() ? Window()->Find("DescribeText")->Get<Label>()->Text() : ""; }
    // Needs an open window, unlike Shown(), which gives an empty text without one.
    size_t Cells() { return Window()->GetAllBelow<ItemController>().size(); }

    UIManager& windows = UIManager::Instance();
    // The names of the finished requests in the order of their callbacks, such as "ab".
    std::string ended;
};

}  // namespace

TEST_F(CommonGetRewardControllerTest, ShowsPageAfterPageAndLetsTheLastOneFly) {
    DiamondModel& diamonds = DiamondModel::Instance();
    diamonds.SetDiamondNumber(100);
    // Books the diamonds of both requests below, 20 each. The balance is 140 from now on, but the
    // counter shows 100, then 120 after the first flight, because the rest belongs to b.
    diamonds.AddDiamond(40, {});
    // Seven rewards make two pages, one of five and one of two. The cells of a page appear one by
    // one, so only three are there after 1.2 seconds.
    Open("a", List({{1, 1}, {2, 1}, {3, 1}, {4, 1}, {201, 500}, {101, 20}, {601, 5}}));
    Open("b", List({{101, 20}}));
    Play(1.2f);
    EXPECT_EQ(Cells(), 3u);
    Tap("CommonGetRewardNew/Shade");        // shows the rest at once
    EXPECT_EQ(Cells(), 5u);
    Play(0.5f);
    Pictures("rewards");
    Tap("CommonGetRewardNew/Button");
    Play(1.5f);
    EXPECT_EQ(Cells(), 2u);
    Tap("CommonGetRewardNew/Button");
    Play(0.1f);
    auto number = [&] { return UIRoot::Instance().UIEffect().FindBelow("TopDiamondUI")->Find("Text")->Get<Label>()->Text(); };
    EXPECT_EQ(number(), "100") << "booked, but not landed";
    Play(0.7f);
    Pictures("rewards-fly");
    EXPECT_FALSE(At("CommonGetRewardNew/Button").Active());
    Play(1);
    EXPECT_EQ(number(), "120") << "the others are in the next window";
    EXPECT_EQ(ended, "") << "the bar is still visible";
    Play(1);
    EXPECT_EQ(ended, "a");
    EXPECT_EQ(Shown(), "b");
}

TEST_F(CommonGetRewardControllerTest, WhatLiesBelowStaysHiddenBetweenTwoPresents) {
    NoticeController::Open(windows, {.DescString = "Soup?"});
    for (const char* name : {"a", "b"}) Open(name, List({{101, 20}}));
    Play(1);
    Tap("CommonGetRewardNew/Button");
    float seen = 0;
    // Looks at every frame and keeps the highest value, since a short flash of the notice between
    // the two windows would not show at the end.
    for (int frame = 0; frame < 200; ++frame) {
        Frames();
        seen = std::max(seen, At("Notice/__Panel").Get<CanvasGroup>()->Alpha);
    }
    EXPECT_EQ(Shown(), "b");
    EXPECT_LT(seen, 0.01f);
}

TEST_F(CommonGetRewardControllerTest, ARequestWithoutAWindowDoesNotBlockTheNextOne) {
    Templates& templates = Templates::Instance();
    // Neither a nor b has anything to show, yet both must call back and let c have its turn.
    Open("a", {});
    Open("b", List({{801, 5}}));            // pass coins without a pass
    Open("c", List({{101, 20}}));
    Frames(4);
    EXPECT_EQ(ended, "ab");
    EXPECT_EQ(Shown(), "c");

    windows.CloseWindow("Common/CommonGetRewardNew");
    EXPECT_EQ(ended, "abc");
    // This template lacks the window's component, so creating the window fails. The request must
    // end all the same, or the queue would stand still.
    templates.Add("UI/Common/CommonGetRewardNew", "<canvas name='Empty'/>");
    ExpectLog(testing::HasSubstr("Empty: component"));
    ExpectLog("Create ui fail: Common/CommonGetRewardNew");
    Open("d", List({{101, 20}}));
    Frames(2);
    EXPECT_EQ(ended, "abcd") << "although the window can't open";
}

TEST_F(CommonGetRewardControllerTest, WhatWasBoughtLandsBeforeTheNextRequestCoversIt) {
    for (bool inLobby : {false, true}) {
        SCOPED_TRACE(inLobby);
        if (inLobby) TopUIController::Create(UIRoot::Instance().mRoot(), {}, true);
        // The window closes before its reward has landed, so the flight time has to hold back the
        // next request. There is no window 0.9 seconds after the tap, and one second later b is
        // open.
        CommonGetRewardController::Open(List({{101, 20}}), {}, "a", {.flight = 1});
        Open("b", List({{101, 20}}));
        Play(1);
        Tap("CommonGetRewardNew/Button");
        Play(0.9f);
        EXPECT_FALSE(Window());
        Play(1);
        EXPECT_EQ(Shown(), "b");
        windows.CloseWindow("Common/CommonGetRewardNew");
        Play(3);
    }
}

TEST_F(CommonGetRewardControllerTest, TheNextRequestWaitsForTheNewScene) {
    Open("a", List({{101, 20}}));
    Open("b", List({{101, 20}}));
    Open("c", List({{101, 20}}));
    Play(1);
    Tap("CommonGetRewardNew/Button");       // in the middle of the flight
    Play(0.3f);
    windows.ShowLoading();
    // Clearing the windows ends a at once, although its flight isn't over. While the loading
    // screen is up, b must not open.
    windows.ClearAllWindows();
    Frames(5);
    EXPECT_EQ(ended, "a");
    EXPECT_FALSE(Window());
    windows.HideLoading();
    Frames(2);
    EXPECT_EQ(Shown(), "b");
    windows.ClearAllWindows();              // even without a loading screen
    // Closing b ends it within the call, but c opens in a later frame and not in the middle of the
    // clearing.
    EXPECT_EQ(ended, "ab");
    EXPECT_FALSE(Window());
    Frames(2);
    EXPECT_EQ(Shown(), "c");
}

TEST_F(CommonGetRewardControllerTest, EveryRequestEndsOnceAndInOrder) {
    DiamondModel::Instance().SetDiamondNumber(1'000'000);
    Random& random = Random::Instance();
    std::vector<int> asked, answered;
    for (int step = 0; step < 2000; ++step) {
        switch (random.Below(0, 9)) {
            case 0:
                asked.push_back(step);
                // Every fifth step asks with an empty list, so requests without a window are mixed
                // with those that have one.
                CommonGetRewardController::Open(step % 5 ? List({{101, 20}, {3, step}}) : RewardList(),
                                                [&answered, step] { answered.push_back(step); }, {},
                                                {.anywhere = step % 2 == 0, .flight = step % 3 ? 0 : 0.8f});
                break;
            case 1: windows.CloseWindow("Common/CommonGetRewardNew"); break;
            case 2: windows.ClearAllWindows(); break;
            case 3: windows.ShowLoading(); break;
            case 4: windows.HideLoading(); break;
            case 5:
                // Taps only a button that can be reached; during a change of scene it is left
                // alone.
                if (Node* button = Window() ? Window()->Find("Button") : nullptr;
                    button && button->Active() && !windows.IsChangingScene())
                    Tap(*button);
                break;
            case 6: TapAt({100, 100}); break;        // beside everything, twice in a row now and then
            default: Frames(random.Below(1, 10), 0.1f);
        }
    }
    // The queue waits as long as the loading screen is up, so it has to go before the remaining
    // requests can end.
    windows.HideLoading();
    Until([&] {
        windows.CloseWindow("Common/CommonGetRewardNew");
        return answered.size() == asked.size();
    }, 100);
    // Comparing the whole lists finds a lost, a repeated and a swapped callback alike.
    EXPECT_EQ(answered, asked);
    Play(4);
    // No diamonds are booked in this test, so the counter must be back at the full balance once
    // nothing is in flight.
    EXPECT_EQ(ShownBalance(DiamondReward), 1'000'000) << "something never landed";
}

TEST_F(CommonGetRewardControllerTest, TheBarCallsBackExactlyOnce) {
    Node& panel = FromXml("<canvas name='Screen'><node name='Panel'/></canvas>");
    int answers = 0;
    auto fly = [&](std::vector<RewardFlight> flights) { CommonGetRewardTopController::Open(flights, panel, [&] { ++answers; }); };
    fly({{101, 20, {}}, {9999, 1, {}}, {3, 1, {}}});
    // The second call comes while the first flight is still on its way, and both together may give
    // only one answer.
    fly({{101, 20, {}}});                   // tapped twice
    Play(2.5f);
    EXPECT_EQ(answers, 1);
    fly({{101, 20, {}}});
    Play(0.5f);
    // Hiding the panel ends the flight with an immediate callback, and the time played afterwards
    // must not bring a second one.
    panel.SetActive(false);                 // the window is hidden during the flight
    EXPECT_EQ(answers, 2);
    Play(3);
    EXPECT_EQ(answers, 2);
    // With nothing to fly the callback must still come, or the caller would wait forever.
    fly({});
    Frames(2);
    EXPECT_EQ(answers, 3);

    panel.SetActive(true);
    fly({{301, 1, {}}});
    auto* bar = panel.GetBelow<TopUIController>();
    ASSERT_TRUE(bar);
    EXPECT_FALSE(bar->Owner().Find("TopEnergyUI")->ActiveInTree());
    Frames(2);
    // The position of the diamonds stands in, so the flight still has a target.
    EXPECT_EQ(bar->IconPosition(RewardType::Energy), bar->IconPosition(RewardType::Diamond)) << "energy has no counter here";
}

TEST_F(CommonGetRewardControllerTest, NothingIsShownWhileTheSceneChanges) {
    // Starts a change of scene, during which the request must stay in the queue.
    SceneFsm::Instance().BackToLogin();
    Open("a", List({{101, 20}}));
    Frames(1);
    EXPECT_FALSE(Window()) << "it would close with the scene";
}
