#include "game/level/events/ActivityModelInterface.h"
#include "tests/game/level/LevelFixture.h"

namespace {

// An event that hands out treats once the server has announced it.
struct Treats : Manager<Treats>, LevelPartInterface {
    bool known = false;
    std::vector<BoostTypeEnum> FreeBoosts() const override { return known ? std::vector{BoostTypeEnum::E_SmallFood} : std::vector<BoostTypeEnum>{}; }
};
LEVEL_PART(Treats, 99)

struct KitchenTest : LevelFixture {};

}  // namespace

// The whole way: tap, stove, hand, guest, coins, and back to the restaurant.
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

TEST_F(KitchenTest, AllTapTargetsFitOnEveryScreen) {
    EnterRestaurant(1010);
    StartLevel();
    AutoPlay(25);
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

TEST_F(KitchenTest, AnEventsFreeTreatsStartAsSoonAsItLoads) {
    EnterRestaurant(1001);
    StartLevel();
    Until([this] { return !level->CustomerMgr->CustomerBornList.empty() && level->CustomerMgr->CustomerBornList[0]->IsOrdering(); });
    Customer& guest = *level->CustomerMgr->CustomerBornList[0];
    guest.SetCustomerPatience(2);
    Play(1.5f);
    EXPECT_FALSE(guest.IsSmallFoodNow);
    Treats::Instance().known = true;
    Until([&guest] { return guest.IsSmallFoodNow; }, 1.5f);
}
