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
    RobotController player(*level);
    player.Running = true;
    for (int i = 0; i < 60 * 25; ++i) {
        player.Tick(1 / 60.0f);
        Frames();
    }
    Pictures("kitchen1");
}
