#include "engine/draw/Image.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Template.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/ConflictDialogManager.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIRoot.h"
#include "tests/game/ui/WindowFixture.h"

#include <fmt/ranges.h>

namespace {

// A window that writes down what happens to it.
class PlainWindow : public UIWindow {
public:
    static inline std::vector<std::string> record;
    static inline std::function<void(PlainWindow&)> onClose;
    static inline std::string broken;   // the path whose window throws

protected:
    void PrivateAwake() override {
        if (WindowName() == broken) throw std::runtime_error("made wrongly");
    }
    void OnCloseWindow(bool destroy) override {
        record.push_back((destroy ? "-" : "hide ") + WindowName());
        if (auto then = onClose) then(*this);
    }
    void OnReloadWindow() override {
        record.push_back("again " + WindowName());
        if (WindowName() == broken) throw std::runtime_error("shown wrongly");
    }
};
WINDOW(PlainWindow, "A", "B", "C", "D", "E")

class UIManagerTest : public WindowFixture {
protected:
    UIManagerTest() {
        PlainWindow::record.clear();
        PlainWindow::onClose = {};
        PlainWindow::broken = {};
        for (std::string path : {"A", "B", "C", "D", "E"})
            Templates::Instance().Add("UI/" + path, R"(<canvas name="Window" layer="Windows" override="1" anchor="fill">
                <image name="__Panel" size="300 200" taps="1"><button name="CloseButton" size="60 60"/></image></canvas>)");
    }
    PlainWindow* Open(const std::string& path, UIWindowType type = UIWindowType::Normal) {
        return windows.OpenWindow<PlainWindow>(path, type, [&](PlainWindow&) { PlainWindow::record.push_back("+" + path); });
    }
    void Expect(const char* steps) {
        EXPECT_EQ(fmt::format("{}", fmt::join(std::exchange(PlainWindow::record, {}), ", ")), steps);
    }
    UIManager& windows = UIManager::Instance();
};

}  // namespace

TEST_F(UIManagerTest, WindowsMakeRoomForOneAnother) {
    Open("A");
    Open("B");
    Expect("+A, -A, +B");
    Open("C", UIWindowType::PopupTip);            // lies over B
    Open("D", UIWindowType::Fixed);               // not in the stack
    Expect("+C, +D");
    Open("B");                                    // comes to the front again: what lay over it closes
    Expect("-C, again B, +B");
    Manager<ConflictDialogManager>::Instance().OrderConfigs.push_back({.DialogName = "A", .Friends = {"E"}});
    Open("E", UIWindowType::PopupTip);
    Open("A");                                    // leaves E open, its friend
    Expect("+E, +A");
    windows.CloseWindow("E");                     // from the middle: the front window is reloaded, the others keep their places
    Expect("-E, again A");
    windows.CloseWindow("A", false);
    Expect("hide A, again B");
    EXPECT_FALSE(windows.GetUIWindow("A")->IsOpen());
    EXPECT_TRUE(windows.OnlyThisUI({"B", "D"}));
    windows.CloseAllWindows();
    EXPECT_TRUE(windows.GetUIWindow("D")->IsOpen()) << "a fixed window must stay open";
    EXPECT_FALSE(windows.CloseWindow("B"));
}

TEST_F(UIManagerTest, AClosingWindowIgnoresTaps) {
    Open("A");
    Play(0.5f);
    int answers = 0;
    windows.WhenClosed("A", windows, [&] { ++answers; });
    Tap("Window/__Panel/CloseButton");
    ASSERT_TRUE(windows.GetUIWindow("A")) << "the closing animation should still be running";
    Tap("Window/__Panel/CloseButton");
    EXPECT_EQ(answers, 0);
    Play(0.3f);
    EXPECT_FALSE(windows.GetUIWindow("A"));
    Expect("+A, -A");
    windows.WhenClosed("A", windows, [&] { ++answers; });   // not open: in the next frame
    EXPECT_EQ(answers, 1);
    Frames(2);
    EXPECT_EQ(answers, 2);
}

TEST_F(UIManagerTest, NoWindowOutlivesItsScene) {
    Open("A");
    int answers = 0;
    windows.WhenClosed("A", windows, [&] { ++answers; });
    PlainWindow::onClose = [this](PlainWindow& closed) {   // an offer or a reward often follows
        if (closed.WindowName() == "A") Open("B");
        if (closed.WindowName() == "B") Open("C");
        closed.CloseWindowWithinUIMgr();                   // again, inside its own closing
    };
    windows.ClearAllWindows();
    Expect("+A, -A, +B, -B, +C, -C");
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(UIRoot::Instance().mRoot().ChildCount(), 0);
}

TEST_F(UIManagerTest, AWindowMayOpenItselfAgainWhenItCloses) {   // as the next of several offers
    int rounds = 0, answers = 0;
    Open("A");
    Open("B", UIWindowType::PopupTip);
    windows.WhenClosed("B", windows, [&] { ++answers; });
    PlainWindow::onClose = [&](PlainWindow& closed) {
        if (closed.WindowName() != "B" || ++rounds > 2) return;
        Open("B", rounds == 1 ? UIWindowType::PopupTip : UIWindowType::Normal);
        windows.WhenClosed("B", windows, [&] { answers += 10; });
        closed.CloseWindowWithinUIMgr(false);              // closes the old window
    };
    windows.GetUIWindow("B")->Close();
    Play(0.5f);
    ASSERT_TRUE(windows.GetUIWindow("B"));
    EXPECT_TRUE(windows.GetUIWindow("B")->IsOpen());
    EXPECT_EQ(answers, 1) << "what waits for the new window must go on waiting";
    windows.CloseWindow("B", false);
    EXPECT_EQ(answers, 11);
    EXPECT_EQ(UIRoot::Instance().mRoot().ChildCount(), 2) << "the old windows must be destroyed";
    windows.CloseWindow("B");
    EXPECT_EQ(answers, 21);
    EXPECT_FALSE(windows.GetUIWindow("B"));
}

TEST_F(UIManagerTest, AWindowThatCannotBeOpenedLeavesNothingBehind) {
    ExpectLog(testing::HasSubstr("NobodyCant find UIWindow"));
    ExpectLog("Create ui fail: Common/Nobody");
    Open("A");
    EXPECT_FALSE(windows.OpenWindow("Common/Nobody", UIWindowType::Normal));
    EXPECT_TRUE(windows.GetUIWindow("A")->IsOpen());
    Expect("+A");

    PlainWindow::broken = "C";
    ExpectLog("C: made wrongly");
    ExpectLog("Create ui fail: C");
    EXPECT_FALSE(Open("C", UIWindowType::PopupTip));
    ExpectLog("B: filled wrongly");
    auto fill = [](PlainWindow&) { throw std::runtime_error("filled wrongly"); };
    EXPECT_FALSE(windows.OpenWindow<PlainWindow>("B", UIWindowType::PopupTip, fill));
    Expect("-B, again A");
    Frames();
    EXPECT_EQ(UIRoot::Instance().mRoot().ChildCount(), 1);

    PlainWindow::broken = "A";
    ExpectLog("the window below a closed one: shown wrongly");
    Open("B", UIWindowType::PopupTip);
    int answers = 0;
    windows.WhenClosed("B", windows, [&] { ++answers; });
    windows.CloseWindow("B");
    EXPECT_EQ(answers, 1);
}

TEST_F(UIManagerTest, AnAnswerMayAskTheNextQuestion) {
    std::vector<std::string> answers;
    auto ask = [&](std::string text, std::function<void()> then = {}) {
        NoticeController::Open(windows, {.DescString = text, .OKCallback = [&answers, text, then] {
                                   answers.push_back(text);
                                   if (then) then();
                               }});
        Play(0.4f);
    };
    auto shown = [&] { return At("Notice/__Panel/Text").Get<Label>()->Text(); };
    ask("Leave?", [&] { ask("Really?"); });
    Press(At("Notice/__Panel/OkButton"));
    Release();
    Play(0.3f);
    EXPECT_EQ(shown(), "Really?");
    Pictures("notice");
    ask("No connection");                                  // is shown first, then the other question again
    Tap("Notice/__Panel/OkButton");
    Play(0.2f);
    Tap("Notice/__Panel/OkButton");                        // the second half of a double tap must not answer the next question
    EXPECT_EQ(shown(), "Really?");
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    Tap("Notice/__Panel/OkButton");
    Play(0.4f);
    EXPECT_FALSE(windows.GetUIWindow("Common/Notice"));
    EXPECT_THAT(answers, testing::ElementsAre("Leave?", "No connection", "Really?"));
}

TEST_F(UIManagerTest, NoticesRiseAboveEverythingAndAreReused) {
    for (int i = 0; i < 1200; ++i) Open(i % 2 ? "A" : "B");
    CommonUtils::ShowCommonWarning("UI_button_ok");
    CommonUtils::ShowCommonWarning("UI_button_no");
    CommonTextUIController* texts = CommonUtils::GetCommonTextWindow();
    EXPECT_GT(texts->Owner().Get<Canvas>()->LayerIndex(), windows.GetUIWindow("A")->Owner().Get<Canvas>()->LayerIndex());
    Play(0.4f);
    CommonUtils::ShowCommonTip("UI_button_yes");
    int count = texts->Owner().ChildCount();
    Play(0.1f);
    Picture("notices.png");
    Play(2);
    CommonUtils::ShowCommonWarning("UI_button_ok");
    EXPECT_EQ(texts->Owner().ChildCount(), count);
}

// Only on a screen are they read in the background.
TEST_F(UIManagerTest, AWindowOpensWithAllItsPictures) {
    Renderer::Get();                              // for the pictures of later tests, which need the first renderer
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    engine.reset();
    engine = std::make_unique<Engine>(EngineOptions{.window = true, .sound = false, .data = folder});
    LoadTexts();
    NoticeController* notice = NoticeController::Open(UIManager::Instance(), {.DescString = "Soup?"});
    int seen = 0;
    for (Image* image : notice->Owner().GetAllBelow<Image>(false)) {
        if (!image->Sprite()) continue;
        EXPECT_TRUE(image->Sprite()->page->Loaded()) << image->SpriteName();
        ++seen;
    }
    EXPECT_GT(seen, 3);
    unsetenv("SDL_VIDEODRIVER");
}
