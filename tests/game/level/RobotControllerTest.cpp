#include "game/level/customers/RobotController.h"

#include "game/config/MapTables.h"
#include "game/level/voziver/FoodHelper.h"
#include "tests/game/level/LevelFixture.h"

namespace {

// Each designed level. To hold them against the table of levels, let it play them more often:
//     TRIES=100 build/check/tests --gtest_filter='*Restaurant/*'
struct RobotControllerTest : LevelFixture, testing::WithParamInterface<int> {
    RobotControllerTest() { EnterRestaurant(GetParam()); }

    void Begin() {
        level->Switch(GetParam());
        GameEventDispatcher::Dispatch(GameResetEvent{{}, true});
        StartLevel();
    }
};

TEST_P(RobotControllerTest, ItServesTheGuestsAndIsPaidOnce) {
    const char* tries = std::getenv("TRIES");
    int count = tries ? std::atoi(tries) : 1, won = 0, earned = 0;
    float seconds = 0;
    auto served = GameEventDispatcher::Listen<ProvideFoodEvent>([&](const ProvideFoodEvent& event) { earned += FoodHelper::GetFoodPrice(*level, event.FoodId); });
    for (int seed = 1; seed <= count; ++seed) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        Random::Instance().Seed(static_cast<uint64_t>(seed));
        earned = 0;
        Begin();
        std::shared_ptr<LevelResult> result = PlayLevel();
        seconds += Scene().SceneTotalElapseTime;
        won += result->IsSuccess;
        EXPECT_EQ(result->RewardCoins, earned + result->TipCoin + result->ComboCoin);
        EXPECT_GT(result->ServeCustomerCount, 5);
        LeaveLevel();
    }
    if (tries) fmt::print("{}: won {} of {}, {:.0f} s\n", GetParam(), won, count, seconds / static_cast<float>(count));
    EXPECT_GT(won, 0);
}

INSTANTIATE_TEST_SUITE_P(FirstRestaurant, RobotControllerTest, testing::Range(1001, 1011));
INSTANTIATE_TEST_SUITE_P(SecondRestaurant, RobotControllerTest, testing::Range(2001, 2011));

}  // namespace
