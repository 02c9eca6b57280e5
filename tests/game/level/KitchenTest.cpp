#include "tests/game/level/LevelFixture.h"

struct KitchenTest : LevelFixture {};

// The whole road: tap, stove, hand, guest, coins, and back to the restaurant.
TEST_F(KitchenTest, TheFirstLevelCanBePlayedAndWon) {
    EnterRestaurant(1001);
    StartLevel();
    std::shared_ptr<LevelResult> result = PlayLevel();
    EXPECT_TRUE(result->IsSuccess) << result->CurrentScore << " of " << result->NeedScore;
    EXPECT_GT(result->RewardCoins, 0);
    Play(1);
    Picture("level-won.png");
    LeaveLevel();
}

TEST_F(KitchenTest, EverythingInReachFitsOnEachScreen) {
    EnterRestaurant(1010);
    StartLevel();
    WorkFor(25);
    Pictures("kitchen1");
    for (int width : {1334, 1000, 1625}) {
        Screen& screen = Screen::Instance();
        screen.SetSize(width, 750);
        Frames(2);
        for (Node* place : level->DeskCtr->Owner().Find("ResponseArea")->Children()) {
            Vec2 pixel = screen.FromNode(*place, place->Rect().Center());
            EXPECT_TRUE((Rect{{0, 0}, screen.Size()}.Contains(pixel))) << place->Name() << " at " << width;
        }
    }
}
