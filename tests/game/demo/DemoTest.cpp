/*
 * Opens the demo kitchen, scrolls through its menu and closes it by touch, and then waits until
 * the chef has earned something. Pictures are taken on the way.
 */
#include "game/demo/DemoKitchen.h"

#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "tests/Fixture.h"

namespace {

struct DemoTest : Fixture {};

TEST_F(DemoTest, TheChefEarnsCoinsWhileTheMenuIsRead) {
    DemoKitchen::Open();
    Play(3);
    Tap("Kitchen/Hud/MenuButton");
    Play(0.5f);
    Node& list = At("MenuDialog/__Panel/DishList");
    Picture("menu.png");
    Drag(list, {0, 200});
    Play(1);
    // Shows that the drag moved the list away from its beginning.
    EXPECT_LT(list.Get<ScrollView>()->Position().y, 0.9f);
    Picture("menu_scrolled.png");
    Tap("MenuDialog/__Panel/OkButton");
    Play(0.5f);
    EXPECT_EQ(Scene::Instance().Find("MenuDialog"), nullptr);
    // The label is looked up anew in each round, and the wait is limited to 60 s.
    Until([&] { return At("Kitchen/Hud/Coins/Text").Get<Label>()->Text() != "0"; }, 60);
    Picture("kitchen.png");
}

}  // namespace
