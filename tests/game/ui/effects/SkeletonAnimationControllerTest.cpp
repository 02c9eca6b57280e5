#include "game/ui/effects/SkeletonAnimationController.h"

#include "tests/Fixture.h"

namespace {

struct SkeletonAnimationControllerTest : Fixture {
    Node& room = FromXml(R"(<canvas name="Room"><node name="Table"/><node name="Guest"><figure skeleton="Character/doll" animation="idle"/>
        <SkeletonAnimationController/></node></canvas>)");
    Node& guest = *room.Child(1);
    SkeletonAnimationController& controller = *guest.Get<SkeletonAnimationController>();
    int done = 0;
    std::function<void()> count = [this] { ++done; };
};

TEST_F(SkeletonAnimationControllerTest, ReportsAMissingAnimation) {
    EXPECT_TRUE(controller.Play("walk", true));
    EXPECT_FALSE(controller.Play("fly", false));
}

TEST_F(SkeletonAnimationControllerTest, AWalkingFigureIsBehindTheOthers) {
    controller.WalkTo({300, 0}, 100, count);
    Play(1);
    EXPECT_EQ(guest.Index(), 0);
    EXPECT_NEAR(guest.Local().x, 100, 3);
    controller.WalkTo({0, 0}, 100, count);             // back again
    Play(1.1f);
    EXPECT_EQ(guest.Index(), 1);
    EXPECT_EQ(done, 1);
    controller.WalkTo({300, 0}, 100, count);
    Play(1);
    controller.Stop();
    Play(3);
    EXPECT_NEAR(guest.Local().x, 100, 3);
    EXPECT_EQ(done, 1);
}

}  // namespace
