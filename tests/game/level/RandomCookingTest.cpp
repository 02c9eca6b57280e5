// A player who taps at random, while the test keeps account: whatever the player does, no food, coin or guest is lost or doubled.
#include "game/config/MapConfigSet.h"
#include "game/level/kitchen/CookComponent.h"
#include "game/level/kitchen/FoodComponent.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/roles/MasterComponent.h"
#include "tests/game/level/LevelFixture.h"

namespace {

// How many there are of each food, counted as it came from its source: a burnt patty as a raw one, a dish as its ingredients.
using Foods = std::map<int, int>;

Foods Sum(Foods foods, const Foods& others, int times = 1) {
    for (auto [food, count] : others)
        if ((foods[food] += count * times) == 0) foods.erase(food);
    return foods;
}

struct RandomCookingTest : LevelFixture {
    Foods SourceFoods(int foodId) const {
        const MapConfigSet& tables = *level->MapConfigSet;
        const FoodConfig* food = tables.GetFoodConfigByFoodId(foodId);
        if (!food) return {};
        auto recipe = std::ranges::find_if(tables.FormulaConfigs, [&](auto& row) { return row.OutPut == foodId && row.Ingredients.size() == 1; });
        if (!food->Ingredients) return recipe == tables.FormulaConfigs.end() ? Foods{{foodId, 1}} : SourceFoods(recipe->Ingredients[0]);
        Foods parts;
        for (int part : *food->Ingredients) parts = Sum(parts, SourceFoods(part));
        return parts;
    }

    // What each hand, plate and stove holds. Machines that fill themselves count as sources.
    std::vector<Foods> HeldFoods() const {
        std::vector<Foods> held;
        for (PlateComponent* hand : MasterComponent::Instance()->GetPlateComponents("Default"))
            held.push_back(SourceFoods(hand->CurrentFoodId));
        for (PlateComponent* plate : level->DeskCtr->PlateComponents) held.push_back(SourceFoods(plate->CurrentFoodId));
        for (CookComponent* cook : level->DeskCtr->CookComponents)
            if (cook->IsProcessRawMachine()) held.push_back(SourceFoods(cook->GetCurrentFoodId()));
        return held;
    }

    // Compares with the last call: what guests have eaten must be gone, and one thing for each that was counted as thrown away. One food
    // may have come from `source`.
    void Check(const std::string& after, int source = 0) {
        std::vector<Foods> before = std::exchange(held, HeldFoods());
        Foods change = std::exchange(eaten, {});
        for (const Foods& each : held) change = Sum(change, each);
        for (const Foods& each : before) change = Sum(change, each, -1);
        int thrown = Result().FoodDropCount - drops, paid = coins - Result().RewardCoins;
        drops += thrown;
        coins -= paid;
        if (thrown > 0) charged += paid;
        bool balanced = thrown == 0 ? change.empty() || (source && change == SourceFoods(source))
                                    : thrown == 1 && std::ranges::any_of(before, [&](const Foods& each) {
                                          return !each.empty() && Sum(change, each).empty();
                                      });
        EXPECT_TRUE(balanced) << "after " << after << ": " << testing::PrintToString(change);
    }

    void TapAnything() {
        DeskController& desk = *level->DeskCtr;
        std::vector<BaseComponent*> places{desk.DustbinComponent};
        auto add = [&](const auto& some) { places.insert(places.end(), some.begin(), some.end()); };
        add(desk.FoodComponents);
        add(desk.CookComponents);
        add(desk.PlateComponents);
        add(desk.TableComponents);
        BaseComponent& place = *places[static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(places.size())))];
        const std::string& name = place.Owner().Name();
        auto* table = dynamic_cast<TableComponent*>(&place);
        if (table && table->DishgoldValue + table->TipValue > 0) {
            table->OnBtnClick(true);
            Check("paying at " + name);
        } else if (Random::Instance().Below(0, 30) == 0) {
            place.OnDoubleClick(true);
            Check("throwing away from " + name);
        } else if (place.Precheck_OnBtnClick()) {
            auto* food = dynamic_cast<FoodComponent*>(&place);
            auto* cook = dynamic_cast<CookComponent*>(&place);
            int source = food ? food->FoodConfig->Id : cook && !cook->IsProcessRawMachine() ? cook->CurrentFoodConfig->Id : 0;
            MasterComponent::Instance()->AddTask(place, [this, name, source] { Check(name, source); });
        }
        ++taps;
    }

    // Plays until the last guest has left; limits that could lose the level earlier are switched off.
    void PlayAtRandom(int levelId) {
        level->Switch(levelId);
        auto rules = std::make_shared<CopyConfig>(*level->CopyConfig);
        rules->LevelFailType = 0;
        level->CopyConfig = rules;
        GameEventDispatcher::Dispatch(GameResetEvent{});
        StartLevel();
        held = HeldFoods();
        coins = drops = charged = 0;
        for (int frame = 0; !Scene().IsPause(); ++frame) {
            ASSERT_LT(frame, 60 * 900) << level->CustomerMgr->GetLeftCustomerCount() << " guests are stuck";
            if (MasterComponent::Instance()->IsIdle()) TapAnything();
            Frames();
            if (!Scene().IsPause()) Check("a frame");
        }
    }

    std::vector<Foods> held;
    Foods eaten;
    int drops = 0, coins = 0, charged = 0, taps = 0;
};

// For more tries: TRIES=50 build/release/tests --gtest_filter='RandomCooking*'
TEST_F(RandomCookingTest, NothingIsLostOrDuplicated) {
    int price = 0;
    auto served = GameEventDispatcher::Listen<ProvideFoodEvent>([&](const ProvideFoodEvent& event) {
        eaten = Sum(eaten, SourceFoods(event.FoodId));
        price += FoodHelper::GetFoodPrice(*level, event.FoodId);
    });
    const char* tries = std::getenv("TRIES");
    for (int levelId : {1010, 2010, 3010}) {
        EnterRestaurant(levelId);
        for (int seed = 1; seed <= (tries ? std::atoi(tries) : 1); ++seed) {
            SCOPED_TRACE(fmt::format("level {}, seed {}", levelId, seed));
            Random::Instance().Seed(static_cast<uint64_t>(seed));
            price = 0;
            PlayAtRandom(levelId);
            EXPECT_EQ(Result().RewardCoins, price + Result().TipCoin + Result().ComboCoin - charged);
            EXPECT_EQ(Result().ServeCustomerCount + Result().CustomerLeaveCount, static_cast<int>(level->TimelineConfig->Infos.size()));
            LeaveLevel();
        }
    }
    EXPECT_GT(taps, 2000);
}

}  // namespace
