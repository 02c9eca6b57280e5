#include "game/level/customers/RobotController.h"

#include "game/config/MapTables.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/CookComponent.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/roles/MasterComponent.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageMaps.h"
#include "game/ui/EventDispatcher.h"
#include "tests/game/level/LevelFixture.h"
#include "tests/game/level/Skill.h"

namespace {

// What an average player buys after each level.
constexpr std::pair<int, int> purchases[] = {{1001, 22}, {1002, 10}, {1005, 21}, {1005, 23}, {1006, 25}, {1008, 24}, {1010, 14},
                                             {2001, 31}, {2002, 32}, {2004, 34}, {2006, 35}, {2008, 36}, {2010, 33},
                                             {3001, 31}, {3003, 34}, {3005, 35}, {3006, 36}, {3008, 32}, {3010, 33},
                                             {4001, 31}, {4002, 32}, {4004, 34}, {4005, 35}, {4007, 36}, {4009, 33}};

// The designed levels. `tools/levels` sets TRIES, to let different players try them often, and the recurring levels as well.
std::vector<int> LevelsOf(int restaurant) {
    std::vector<int> levels(std::getenv("TRIES") && restaurant < 100 ? 60 : 10);
    std::iota(levels.begin(), levels.end(), restaurant * 1000 + 1);
    return levels;
}

struct ExactLevelFixture : LevelFixture {
    // Begins exactly this level. Switch alone draws any of the recurring ones.
    void Begin(int row) {
        level->Switch(row);
        auto tables = level->MapConfigSet;
        level->CopyConfig = {tables, tables->GetCopyConfig(row)};
        level->TimelineConfig = {tables, tables->GetTimeLineConfigByLvId(row)};
        GameEventDispatcher::Dispatch(GameResetEvent{});
        StartLevel();
    }
};

struct RobotControllerTest : ExactLevelFixture, testing::WithParamInterface<int> {
    RobotControllerTest() {
        StorageCookUpgradeData& map = ClientMgr::Instance().GetStorageCookUpgradeData(GetParam() / 1000);
        for (auto [level, upgrade] : purchases)
            if (Setting("UPGRADES", "0") == "1" && level / 1000 == GetParam() / 1000 && level < GetParam())
                map.UpgradeLevels.Set(std::to_string(upgrade), 1);
        end = GameEventDispatcher::Listen<GameEndEvent>(
            [this](const GameEndEvent&) { leftovers = CountLeftovers(); });   // before the chef empties both hands to cheer
        if (GetParam() > 100'000) PlayerSave().Map99ConfigId = GetParam() / 100'000;   // the lobby after a lost level offers one of that kitchen
        EnterRestaurant(GetParam());
    }

    std::shared_ptr<LevelResult> Play() {
        RobotController player(*level);
        ApplySkill(player);
        return PlayLevel(player);
    }
    // Ignores raw food, and what is made for stock, several at a time.
    bool Counts(int food) const {
        return !FoodHelper::CheckIfCanProcess(*level->MapConfigSet->GetFoodConfigByFoodId(food)) && !level->DeskCtr->CheckIfHasLimitFoodArea(food);
    }
    // Cooked food that is still in the kitchen.
    int CountLeftovers() const {
        auto lies = [this](const PlateComponent* plate) { return plate->CurrentFoodId && Counts(plate->CurrentFoodId); };
        auto waits = [this](const CookComponent* cook) {
            return cook->IsUnlock && !cook->IsIdle() && !cook->IsWork() && !level->DeskCtr->CheckIfHasLimitFoodArea(cook->CurrentFoodConfig->Id);
        };
        return static_cast<int>(std::ranges::count_if(MasterComponent::Instance()->GetPlateComponents("Default"), lies) +
                                std::ranges::count_if(level->DeskCtr->PlateComponents, lies) +
                                std::ranges::count_if(level->DeskCtr->CookComponents, waits));
    }

    Subscription end;
    int leftovers = 0;                               // when the level was over
};

TEST_P(RobotControllerTest, ItServesTheGuestsAndIsPaidOnce) {
    int count = std::stoi(Setting("TRIES", "1")), won = 0, earned = 0, served = 0, cooked = 0, thrown = 0;
    float seconds = 0, coins = 0, hearts = 0;
    int goal = 0;
    std::vector<int> scores;
    std::map<int, int> lost;                         // by the limit that was broken; 0 = the goal was not reached
    auto serving = GameEventDispatcher::Listen<ProvideFoodEvent>([&](const ProvideFoodEvent& event) {
        served += Counts(event.FoodId);
        earned += FoodHelper::GetFoodPrice(*level, event.FoodId);
    });
    auto cooking = EventDispatcher::Listen<GuideGameEvent>([&](const GuideGameEvent& event) {
        cooked += event.GuideEventType == GGEventTypeEnum::FoodDone && !level->DeskCtr->CheckIfHasLimitFoodArea(event.ParamId);
        thrown += event.GuideEventType == GGEventTypeEnum::DropFood && Counts(event.DropFoodId);
    });
    for (int seed = 1; seed <= count || (won == 0 && seed <= 3); ++seed) {   // not every try is won
        SCOPED_TRACE(fmt::format("seed {}", seed));
        Random::Instance().Seed(static_cast<uint64_t>(seed));
        Begin(GetParam());
        earned = served = cooked = thrown = 0;
        std::shared_ptr<LevelResult> result = Play();
        Frames();                                    // the last events arrive
        won += result->IsSuccess;
        if (!result->IsSuccess) ++lost[static_cast<int>(result->TriggeredFailedType)];
        if (result->TriggeredFailedType == GameFailedTypeEnum::E_None) scores.push_back(result->CurrentScore);
        goal = result->NeedScore;
        seconds += Scene().SceneTotalElapseTime;
        coins += static_cast<float>(result->RewardCoins);
        hearts += static_cast<float>(result->RedHeartCount);
        EXPECT_EQ(cooked, served + thrown + leftovers) << "food was lost or doubled";
        if (thrown == 0) {                           // throwing food away costs money
            EXPECT_EQ(result->RewardCoins, earned + result->TipCoin + result->ComboCoin);
        }
        if (result->TriggeredFailedType == GameFailedTypeEnum::E_None) {
            EXPECT_GT(served, 0);
        }
        LeaveLevel();
    }
    if (count > 1) {
        auto average = [count](float sum) { return sum / static_cast<float>(count); };
        fmt::print("{}: won {:3.0f} %, {:3.0f} s, {:3.0f} coins, {:3.0f} hearts", GetParam(),
                   100 * average(static_cast<float>(won)), average(seconds), average(coins), average(hearts));
        std::ranges::sort(scores);
        auto reach = [&scores](size_t percent) { return scores.empty() ? 0 : scores[scores.size() * (100 - percent) / 100]; };
        fmt::print(", goal {:3}: 95 % reach {:3}, 70 % {:3}, half {:3}", goal, reach(95), reach(70), reach(50));
        static constexpr const char* limits[] = {"goal", "binned", "burnt", "left", "angry", "delighted"};
        for (auto [limit, times] : lost) fmt::print(", {} {}", limits[std::min(limit, 5)], times);
        fmt::print("\n");
    }
    EXPECT_GT(won, 0);
}

// Only money and time can be too scarce for a goal. Plays in long steps, because only the totals matter.
struct GoalsTest : ExactLevelFixture, testing::WithParamInterface<int> {
    bool CanBeReached(int row, uint64_t seed) {
        Random::Instance().Seed(seed);
        Begin(row);
        std::shared_ptr<LevelResult> result = level->LevelResult;
        RobotController player(*level);
        player.Running = true;
        constexpr float step = 0.05f;
        for (float time = 0; Scene().IsStart() && !Scene().IsPause() && time < 600; time += step) {
            player.Tick(step);
            Frames(1, step);
        }
        LeaveLevel();
        return result->CurrentScore >= result->NeedScore;
    }
};

TEST_P(GoalsTest, EveryGoalCanBeReached) {
    EnterRestaurant(GetParam() * 1000 + 11);
    auto tables = level->MapConfigSet;
    for (const CopyConfig& row : tables->CopyConfigs) {
        bool scarce = row.LevelPassType == static_cast<int>(GamePassTypeEnum::E_Coin) || row.TimeOut > 0;
        if (!scarce || CommonUtils::GetLevelIndex(row.LevelId) <= 10) continue;
        EXPECT_TRUE(CanBeReached(row.LevelId, 1) || CanBeReached(row.LevelId, 2)) << row.LevelId;
    }
}

INSTANTIATE_TEST_SUITE_P(Restaurants, GoalsTest, testing::Values(1, 2, 3, 4));
INSTANTIATE_TEST_SUITE_P(FirstRestaurant, RobotControllerTest, testing::ValuesIn(LevelsOf(1)));
INSTANTIATE_TEST_SUITE_P(SecondRestaurant, RobotControllerTest, testing::ValuesIn(LevelsOf(2)));
INSTANTIATE_TEST_SUITE_P(ThirdRestaurant, RobotControllerTest, testing::ValuesIn(LevelsOf(3)));
INSTANTIATE_TEST_SUITE_P(FourthRestaurant, RobotControllerTest, testing::ValuesIn(LevelsOf(4)));
INSTANTIATE_TEST_SUITE_P(FirstLentRestaurant, RobotControllerTest, testing::ValuesIn(LevelsOf(199)));
INSTANTIATE_TEST_SUITE_P(SecondLentRestaurant, RobotControllerTest, testing::ValuesIn(LevelsOf(299)));
INSTANTIATE_TEST_SUITE_P(ThirdLentRestaurant, RobotControllerTest, testing::ValuesIn(LevelsOf(399)));
INSTANTIATE_TEST_SUITE_P(FourthLentRestaurant, RobotControllerTest, testing::ValuesIn(LevelsOf(499)));

}  // namespace
