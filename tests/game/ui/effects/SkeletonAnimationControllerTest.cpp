#include "game/ui/effects/SkeletonAnimationController.h"

#include "engine/motion/Figure.h"
#include "tests/Fixture.h"

namespace {

struct SkeletonAnimationControllerTest : Fixture {
    Node& room = FromXml(R"(<canvas name="Room"><node name="Table"/><node name="Guest"><figure skeleton="Character/doll" animation="idle"/>
        <SkeletonAnimationController/></node></canvas>)");
    Node& guest = *room.Child(1);
    SkeletonAnimationController& controller = *guest.Get<SkeletonAnimationController>();
    float walk = guest.GetBelow<Figure>()->LengthOf("walk");
    int done = 0;
    std::function<void()> count = [this] { ++done; };
};

TEST_F(SkeletonAnimationControllerTest, WhatFollowsAnAnimationBelongsToIt) {
    EXPECT_TRUE(controller.Play("walk", true, count));
    Play(walk + 0.05f);
    EXPECT_EQ(done, 1) << "after the first round";
    Play(walk);
    EXPECT_EQ(done, 1);
    controller.Play("walk", false, count);
    controller.Play("walk", false);                    // takes its place
    EXPECT_FALSE(controller.Play("fly", false, count));
    Play(walk + 0.05f);
    EXPECT_EQ(done, 1);
    controller.Play("walk", true, count, 2);
    Play(1.9f);
    EXPECT_EQ(done, 1);
    Play(0.2f);
    EXPECT_EQ(done, 2);
}

TEST_F(SkeletonAnimationControllerTest, WhoWalksIsBehindTheOthers) {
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
