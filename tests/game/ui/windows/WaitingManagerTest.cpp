#include "game/ui/windows/WaitingManager.h"

#include "engine/draw/Image.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "tests/Fixture.h"

namespace {

struct WaitingManagerTest : Fixture {
    WaitingManager& waiting = WaitingManager::Instance();
    bool SpinnerShown() {
        bool spinner = At("Waiting/__Spinner").Active();
        EXPECT_EQ(At("Waiting/__Shade").Get<Image>()->Tint().a > 0, spinner);
        return spinner;
    }
};

TEST_F(WaitingManagerTest, ItBlocksAtOnceIsSeenLaterAndEndsByItself) {
    Node& button = *FromXml("<canvas name='Screen'><button name='Play' size='99 99'/></canvas>").Child(0);
    waiting.OpenWindow(10, 0.5f);
    EXPECT_EQ(&Pointers::Instance().HitsAt(Screen::Instance().FromNode(button, {})).front().graphic->Owner(), &At("Waiting/__Shade"));
    EXPECT_FALSE(SpinnerShown());
    Play(0.85f);                       // it comes softly
    EXPECT_TRUE(SpinnerShown());
    Picture("waiting.png");
    Clock::Instance().SetScale(0);     // the wait must go on while a level is paused
    Play(9);
    waiting.OpenWindow(10, 0.5f);      // the next request starts the wait again
    EXPECT_FALSE(SpinnerShown());
    Play(9);
    EXPECT_TRUE(waiting.IsOpening());
    Play(1.1f);
    EXPECT_FALSE(waiting.IsOpening());
    Tap(button);
}

TEST_F(WaitingManagerTest, AQuestionOutlivesTheNextWait) {
    waiting.OpenWindow(10);
    bool answered = false;
    NoticeController::Open(waiting, {.DescString = "No connection", .OKCallback = [&] { answered = true; }});
    waiting.OpenWindow(10);
    waiting.CloseWindow();
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    EXPECT_TRUE(answered);
}

}  // namespace
