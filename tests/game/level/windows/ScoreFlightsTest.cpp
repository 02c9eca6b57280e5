/*
 * Checks what flies over the screen when a guest pays, gets a dish or leaves content, and that the
 * goal's counter follows. No kitchen runs: the fixture builds one guest with a table and an order
 * frame, and the tests call the HUD's handlers themselves. Flights are counted as nodes below the
 * UI root, so time has to pass between the steps for them to land.
 */
#include "game/level/windows/ScoreFlights.h"

#include "engine/ui/Template.h"
#include "game/economy/FlyTransformEffect.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/kitchen/TableComponent.h"
#include "tests/game/level/windows/HudFixture.h"

namespace {

struct ScoreFlightsTest : HudFixture {
    ScoreFlightsTest() {
        GameItemPool::Instance().SetLevel(level);
        Node& room = UIRoot::Instance().mRoot();
        // The guest is put together by hand, so the table, the place of its money and the order
        // frame have to be filled in before a handler uses them.
        guest = Customer::Make(level, 0, {.NewFoods = {1}});
        guest->State = CustomerStateEnum::E_WaitFinishing;
        guest->TableComponent = room.Make("Table").Add<TableComponent>();
        guest->TableComponent->DishgoldTs = guest->TableComponent->Owner().Make("Gold");
        guest->TableComponent->DishgoldTs->SetLocal({-300, -60});
        guest->OrderController = Templates::Instance().Make("UI/Common/OrderFrame", &room)->Add<OrderFrameController>();
        guest->OrderController->LastProvideFoodTs = guest->OrderController->Owner();
    }
    // A flight that has landed is no longer in the tree, so this is the number still on its way.
    static size_t Flying() { return UIRoot::Instance().Owner().GetAllBelow<FlyTransformEffect>(false).size(); }

    std::shared_ptr<Customer> guest;
};

TEST_F(ScoreFlightsTest, MoneyFallsOnTheTableAndFliesToTheGoal) {
    Begin({.LevelPassValue = 100});
    TableComponent& table = *guest->TableComponent;
    hud->OnOrderFinish(*guest);
    EXPECT_FALSE(table.CoinEffect) << "the guest has paid nothing";
    // Dish and tip make 30 + 5 = 35, the score that is entered below.
    table.DishgoldValue = 30;
    table.TipValue = 5;
    hud->OnOrderFinish(*guest);
    ASSERT_TRUE(table.CoinEffect);
    EXPECT_LT((table.CoinEffect->World() - table.DishgoldTs->World()).Length(), 0.01f);
    EXPECT_TRUE(table.CoinEffect->Find("Silver_coin")->Active());
    Play(0.7f);
    Picture("paid.png");

    table.CoinEffect->SetActive(false);
    guest->OrderController->FrozenOrderFoodIndexList = {0};
    // The score is set before the money is collected, and the counter ends at 35 of the 100 that
    // Begin asked for.
    level.LevelResult->CurrentScore = 35;
    hud->OnCollectGold(*guest);
    EXPECT_EQ(Flying(), 6u);
    Play(0.25f);
    Picture("burst.png");
    Play(0.7f);
    // 0.25 + 0.7 = 0.95 seconds after the start all six are still flying. At 1.17 the first has
    // landed, and at 2.17 none is left.
    EXPECT_EQ(Flying(), 6u);
    Play(0.22f);
    EXPECT_LT(Flying(), 6u) << "they arrive one after the other";
    Play(1);
    EXPECT_EQ(Flying(), 0u);
    EXPECT_EQ(Text("TopGameUI/TopMiddleGroup/MainTargetGroup/Progressbar/NumberText"), "35/100");
}

TEST_F(ScoreFlightsTest, DishesAndLikesFlyOnlyIfTheyAreTheGoal) {
    struct {
        GamePassTypeEnum goal;
        // The flights expected after OnProvideFood and after OnOrderFinish.
        size_t dishes, likes;
    } cases[] = {{GamePassTypeEnum::E_Coin, 0, 0},
                 {GamePassTypeEnum::E_Customer, 0, 0},
                 {GamePassTypeEnum::E_Dish, 1, 0},
                 {GamePassTypeEnum::E_Happy, 0, 1}};
    for (auto& each : cases) {
        Begin({.LevelPassType = static_cast<int>(each.goal), .LevelPassValue = 100});
        hud->OnProvideFood(*guest);
        EXPECT_EQ(Flying(), each.dishes);
        // Lets the dish land first, or it would be counted among the likes.
        Play(3);
        EXPECT_EQ(Flying(), 0u);
        hud->OnOrderFinish(*guest);
        EXPECT_EQ(Flying(), each.likes);
        Play(3);
        EXPECT_EQ(Flying(), 0u);
    }
}

}  // namespace
