#include "game/ui/windows/BubbleCloseButtonController.h"

#include "engine/draw/Canvas.h"
#include "tests/Fixture.h"

namespace {

struct BubbleCloseButtonControllerTest : Fixture {
    Component& owner = *FromXml("<canvas name='Screen'/>").Get<Canvas>();
    int closed = 0;
    bool Open(float seconds, bool canClick) {
        return BubbleCloseButtonController::Open(owner, [this] { ++closed; }, seconds, canClick);
    }
    bool Catches() { return At("UIRoot/CloseCatcher").Active(); }
};

TEST_F(BubbleCloseButtonControllerTest, ItClosesOnATapOrAfterItsTime) {
    struct Case {
        float seconds;
        bool canClick, tap;
        float after;
        bool gone;
    };
    for (auto [seconds, canClick, tap, after, gone] : {Case{0, false, false, 0.11f, true}, Case{0, true, false, 60, false},
                                                       Case{0, true, true, 0, true}, Case{2, true, true, 0, true},
                                                       Case{2, true, false, 2.1f, true}, Case{2, false, true, 1, false}}) {
        closed = 0;
        ASSERT_TRUE(Open(seconds, canClick));
        if (tap) Tap("UIRoot/CloseCatcher/Area");
        Play(after);
        EXPECT_EQ(Catches(), !gone) << seconds << canClick << tap;
        EXPECT_EQ(closed, gone);
        BubbleCloseButtonController::Close();
        EXPECT_EQ(closed, 1);
    }
}

TEST_F(BubbleCloseButtonControllerTest, ItsActionMayOpenItAgain) {
    BubbleCloseButtonController::Open(owner, [this] { EXPECT_TRUE(Open(0.5f, false)); }, 1, false);
    ExpectLog(testing::HasSubstr("BubbleCloseButtonController"));
    EXPECT_FALSE(Open(1, false));
    Play(1.1f);
    EXPECT_TRUE(Catches());
    Play(0.5f);
    EXPECT_FALSE(Catches());
    EXPECT_EQ(closed, 1);
}

TEST_F(BubbleCloseButtonControllerTest, ItClosesWithItsOwner) {
    Open(9999, false);
    owner.Owner().Destroy();
    Frames(2);
    EXPECT_FALSE(Catches());
    EXPECT_EQ(closed, 0);
}

}  // namespace
