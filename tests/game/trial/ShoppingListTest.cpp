/*
 * Plays the shopping list as a user would: scroll it, press buy, answer no, then buy again and
 * answer yes.
 */
#include "tests/Fixture.h"

#include "engine/ui/Template.h"

class ShoppingListTest : public Fixture {};

TEST_F(ShoppingListTest, BuysEverythingOnceThePlayerSaysYes) {
    ASSERT_TRUE(Templates::Instance().Make("UI/Trial/ShoppingList"));
    Frames();
    Picture("shopping.png");
    Drag(At("ShoppingList/Panel/List"), {0, 2000});
    Play(1);
    Picture("shopping-scrolled.png");
    Tap("ShoppingList/Panel/BuyButton");
    Frames();
    Picture("shopping-question.png");
    Tap("Question/Panel/NoButton");
    // A no closes the question but leaves the list open, so buying can be tried again.
    EXPECT_TRUE(Scene::Instance().Find("ShoppingList"));
    Tap("ShoppingList/Panel/BuyButton");
    Tap("Question/Panel/YesButton");
    EXPECT_FALSE(Scene::Instance().Find("ShoppingList"));
}
