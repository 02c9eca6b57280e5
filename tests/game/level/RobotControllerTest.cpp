#include "game/level/customers/RobotController.h"

#include "game/config/MapTables.h"
#include "game/level/voziver/FoodHelper.h"
#include "game/level/voziver/TableComponent.h"
#include "tests/game/level/LevelFixture.h"

namespace {

// Each designed level, once for every seed. To hold them against the table of levels, let it play more often:
//     TRIES=100 build/release/tests --gtest_filter='Levels/*'
struct RobotControllerTest : LevelFixture, testing::WithParamInterface<int> {
    // Until the last guest has gone and paid.
    void PlayLevel(bool robotPlays) {
        level->Switch(GetParam());
        GameEventDispatcher::Dispatch(GameResetEvent{{}, true});
        StartLevel();
        RobotController robot(*level);
        robot.Running = robotPlays;
        time = 0;
        auto owes = [](const TableComponent* table) { return table->DishgoldValue + table->TipValue > 0; };
        auto over = [&] {
            int limit = level->CopyConfig->TimeOut;
            return Scene().IsPause || (limit > 0 && time >= static_cast<float>(limit)) ||
                   (level->CustomerMgr->GetLeftCustomerCount() == 0 && std::ranges::none_of(level->DeskCtr->TableComponents, owes));
        };
        constexpr float step = 1 / 30.0f;
        for (; !over(); time += step) {
            ASSERT_LT(time, 900) << "somebody never leaves";
            robot.Tick(step);
            Frames(1, step);
        }
    }
    bool End() {
        std::shared_ptr<LevelResult> result = level->LevelResult;
        GameEventDispatcher::Dispatch(GameEndEvent{});
        Until([] { return !ClientMgr::Instance().IsInGameing(); });
        return result->IsSuccess;
    }

    float time = 0;
};

TEST_P(RobotControllerTest, ItServesEverybodyAndIsPaidOnce) {
    EnterRestaurant(GetParam());
    const char* tries = std::getenv("TRIES");
    int count = tries ? std::atoi(tries) : 1, won = 0;
    float seconds = 0;
    int earned = 0;
    auto served = GameEventDispatcher::Listen<ProvideFoodEvent>([&](const ProvideFoodEvent& event) { earned += FoodHelper::GetFoodPrice(*level, event.FoodId); });
    for (int seed = 1; seed <= count; ++seed) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        Random::Instance().Seed(static_cast<uint64_t>(seed));
        earned = 0;
        PlayLevel(true);
        std::shared_ptr<LevelResult> result = level->LevelResult;
        won += End();
        seconds += time;
        EXPECT_EQ(result->RewardCoins, earned + result->TipCoin + result->ComboCoin);
        EXPECT_GT(result->ServeCustomerCount, 5);
    }
    fmt::print("{}: won {} of {}, {:.0f} s\n", GetParam(), won, count, seconds / static_cast<float>(count));
    EXPECT_GT(won, 0);
}

INSTANTIATE_TEST_SUITE_P(Levels, RobotControllerTest, testing::Range(1001, 1011));

using IdlePlayerTest = RobotControllerTest;

TEST_P(IdlePlayerTest, NobodyWinsWithoutServing) {
    EnterRestaurant(GetParam());
    PlayLevel(false);
    EXPECT_EQ(Result().CustomerLeaveCount, static_cast<int>(level->TimelineConfig->Infos.size()));
    EXPECT_FALSE(End());
}

INSTANTIATE_TEST_SUITE_P(Levels, IdlePlayerTest, testing::Values(1001));

}  // namespace
