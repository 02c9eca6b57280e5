#include "game/spare/FlyUtils.h"

#include "game/ui/windows/UIRoot.h"
#include "tests/game/content/ContentFixture.h"

struct FlyUtilsTest : ContentFixture {};

TEST_F(FlyUtilsTest, WhateverFliesLandsOnceAndDisappears) {
    Node& air = UIRoot::Instance().UIEffect();
    Node& screen = FromXml("<canvas name='Screen'><node name='Plate'/><node name='Table'/></canvas>");
    Node &plate = *screen.Child(0), &table = *screen.Child(1);
    int landed = 0;
    auto land = [&] { ++landed; };
    CommonUtils::AutoFlyDiamonds(plate, 20, nullptr, land);              // there is no currency bar
    CommonUtils::AutoFlyDiamonds(plate, 20, &table, land, 0.5f);
    CommonUtils::PlayParticle("UI/Effect/FlyCoin", {1, 1}, 0.5f);
    EXPECT_EQ(air.ChildCount(), 8 + 1);
    Ref<Node> flying = plate;
    CommonUtils::FlyObject(plate, {0, 0}, {4, 0}, 1, land, 0.5f, {0.5f, 0.5f}, 2);
    Play(0.5f);
    EXPECT_NEAR(plate.World().x, 2, 0.1f);
    EXPECT_NEAR(plate.World().y, 1, 0.1f) << "the path must bend to the left";
    Play(0.7f);
    EXPECT_EQ(landed, 3);
    EXPECT_EQ(air.ChildCount(), 0);
    EXPECT_TRUE(flying) << "the node must linger";
    Play(0.5f);
    EXPECT_FALSE(flying);
}
