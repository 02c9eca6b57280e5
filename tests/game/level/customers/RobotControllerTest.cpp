#include "game/level/customers/RobotController.h"

#include "game/config/MapTables.h"
#include "game/guide/tutorial/GuideGameEvent.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/voziver/CookComponent.h"
#include "game/level/voziver/FoodHelper.h"
#include "game/level/voziver/PlateComponent.h"
#include "game/save/StorageMaps.h"
#include "game/ui/EventDispatcher.h"
#include "tests/game/level/LevelFixture.h"

namespace {

struct Player {
    const char* name;
    float delay, beside, wrong;
};
constexpr Player players[] = {{"robot", 0.2f, 0, 0}, {"good", 0.4f, 0.02f, 0.02f}, {"average", 0.7f, 0.02f, 0.02f}, {"slow", 1.2f, 0.03f, 0.035f}};

// What an average player buys after each level.
constexpr std::pair<int, int> purchases[] = {{1001, 21}, {1003, 23}, {1005, 22}, {1006, 25}, {1008, 24}, {1010, 14},
                                             {2001, 31}, {2002, 32}, {2004, 34}, {2006, 35}, {2008, 36}, {2010, 33}};

std::string Setting(const char* name, const char* otherwise) {
    const char* value = std::getenv(name);
    return value ? value : otherwise;
}

// Each designed level. `tools/levels` lets different players try them often.
struct RobotControllerTest : LevelFixture, testing::WithParamInterface<int> {
    RobotControllerTest() {
        StorageCookUpgradeData& map = ClientMgr::Instance().GetStorageCookUpgradeData(GetParam() / 1000);
        for (auto [level, upgrade] : purchases)
            if (Setting("UPGRADES", "0") == "1" && level / 1000 == GetParam() / 1000 && level < GetParam()) map.UpgradeLevels.Set(std::to_string(upgrade), 1);
        end = GameEventDispatcher::Listen<GameEndEvent>([this](const GameEndEvent&) { left = Left(); });   // before the chef empties his hands to cheer
        EnterRestaurant(GetParam());
    }

    void Begin() {
        level->Switch(GetParam());
        GameEventDispatcher::Dispatch(GameResetEvent{{}, true});
        StartLevel();
    }
    std::shared_ptr<LevelResult> Play() {
        std::string name = Setting("PLAYER", "robot");
        const Player& who = *std::ranges::find(players, name, &Player::name);
        RobotController player(*level);
        player.ThinkDelay = who.delay;
        player.Beside = who.beside;
        player.Wrong = who.wrong;
        return PlayLevel(player);
    }
    bool IsRaw(int food) const { return FoodHelper::CheckIfCanProcess(*level->MapConfigSet->GetFoodConfigByFoodId(food)); }
    // What was cooked and lies in the kitchen.
    int Left() const {
        auto lies = [this](const PlateComponent* plate) { return plate->CurrentFoodId && !IsRaw(plate->CurrentFoodId); };
        auto waits = [](const CookComponent* cook) { return cook->IsUnlock && !cook->IsIdle() && !cook->IsWork(); };
        return static_cast<int>(std::ranges::count_if(MasterComponent::Instance()->GetPlateComponents("Default"), lies) +
                                std::ranges::count_if(level->DeskCtr->PlateComponents, lies) + std::ranges::count_if(level->DeskCtr->CookComponents, waits));
    }

    Subscription end;
    int left = 0;                                    // when the level was over
};

TEST_P(RobotControllerTest, ItServesTheGuestsAndIsPaidOnce) {
    int count = std::stoi(Setting("TRIES", "1")), won = 0, earned = 0, served = 0, cooked = 0, thrown = 0;
    float seconds = 0, coins = 0, hearts = 0;
    std::map<int, int> lost;                         // by the limit that was broken; 0 = the goal was not reached
    auto serving = GameEventDispatcher::Listen<ProvideFoodEvent>([&](const ProvideFoodEvent& event) {
        ++served;
        earned += FoodHelper::GetFoodPrice(*level, event.FoodId);
    });
    auto cooking = EventDispatcher::Listen<GuideGameEvent>([&](const GuideGameEvent& event) {
        cooked += event.GuideEventType == GGEventTypeEnum::FoodDone;
        thrown += event.GuideEventType == GGEventTypeEnum::DropFood && !IsRaw(event.DropFoodId);
    });
    for (int seed = 1; seed <= count || (won == 0 && seed <= 3); ++seed) {   // nobody wins each time
        SCOPED_TRACE(fmt::format("seed {}", seed));
        Random::Instance().Seed(static_cast<uint64_t>(seed));
        Begin();
        earned = served = cooked = thrown = 0;
        std::shared_ptr<LevelResult> result = Play();
        Frames();                                    // the last events arrive
        won += result->IsSuccess;
        if (!result->IsSuccess) ++lost[static_cast<int>(result->TriggeredFailedType)];
        seconds += Scene().SceneTotalElapseTime;
        coins += static_cast<float>(result->RewardCoins);
        hearts += static_cast<float>(result->RedHeartCount);
        EXPECT_EQ(cooked, served + thrown + left) << "food was lost or doubled";
        if (thrown == 0) {                           // that costs money
            EXPECT_EQ(result->RewardCoins, earned + result->TipCoin + result->ComboCoin);
        }
        EXPECT_GT(served, 0);
        LeaveLevel();
    }
    if (count > 1) {
        auto average = [count](float sum) { return sum / static_cast<float>(count); };
        fmt::print("{}: won {:3.0f} %, {:3.0f} s, {:3.0f} coins, {:3.0f} hearts", GetParam(), 100 * average(static_cast<float>(won)), average(seconds), average(coins), average(hearts));
        static constexpr const char* limits[] = {"goal", "binned", "burnt", "left", "angry", "delighted"};
        for (auto [limit, times] : lost) fmt::print(", {} {}", limits[std::min(limit, 5)], times);
        fmt::print("\n");
    }
    EXPECT_GT(won, 0);
}

INSTANTIATE_TEST_SUITE_P(FirstRestaurant, RobotControllerTest, testing::Range(1001, 1011));
INSTANTIATE_TEST_SUITE_P(SecondRestaurant, RobotControllerTest, testing::Range(2001, 2011));

}  // namespace
