// What kitchens can do. Anything that no restaurant uses yet is added to the first one here.
#include "game/level/kitchen/DeskController.h"

#include "engine/sound/Sound.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/CookComponent.h"
#include "game/level/kitchen/FoodComponent.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/roles/HelperComponent.h"
#include "game/level/roles/HelperManager.h"
#include "game/level/roles/MasterComponent.h"
#include "game/restaurant/UpgradeEvents.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "tests/game/level/LevelFixture.h"

namespace {

struct DeskControllerTest : LevelFixture {
    template <class Place>
    Place& At(const std::string& name) {
        return *level->DeskCtr->Owner().Find(name)->Get<Place>();
    }
    bool InHand(int foodId) const {
        return std::ranges::any_of(MasterComponent::Instance()->GetPlateComponents("Default"),
                                   [=](PlateComponent* hand) { return hand->CurrentFoodId == foodId; });
    }
};

constexpr int soda = 1, rawPatty = 2, barePatty = 6, burger = 7;

TEST_F(DeskControllerTest, SwipingOverMoneyCollectsIt) {
    EnterRestaurant(1002);
    StartLevel();
    const auto& tables = level->DeskCtr->TableComponents;
    auto taken = tables.end();
    Until([&] { return (taken = std::ranges::find_if(tables, &TableComponent::Customer)) != tables.end(); });
    (*taken)->SetGold(10, 2);
    Drag(*level->DeskCtr->Owner().Find("ResponseArea"), (*taken)->Owner().Anchored() * 1.5f, 2);
    EXPECT_EQ(Result().RewardCoins, 12);
}

TEST_F(DeskControllerTest, TappingAnOrderServesTheGuest) {
    for (int levelId : {1002, 2002}) {
        EnterRestaurant(levelId);
        level->Switch(levelId);
        StartLevel();
        Until([&] { return level->CustomerMgr->NewestCustomer && level->CustomerMgr->NewestCustomer->CanProvideFood(); }, 30);
        constexpr Vec2 dishes{0, 80};
        level->DeskCtr->CheckClickEvent(level->CustomerMgr->NewestCustomer->OrderController->Owner().Map(
                                            dishes, *level->DeskCtr->Owner().Find("ResponseArea")),
                                        false);
        EXPECT_TRUE(MasterComponent::Instance()->IsWork()) << levelId;
    }
}

TEST_F(DeskControllerTest, AMachineRefillsItsTray) {
    EnterRestaurant(1001, [](MapConfigSet& tables, Node& kitchen) {
        std::ranges::find(tables.FoodRegionConfigs, "Cheese", &FoodRegionConfig::HungNode)->SupplyMaterial = soda;
        for (const char* look : {"JuiceMachine/Normal/Level0", "Cheese/Level0"}) kitchen.Find(look)->Make("AnchorNode");
    });
    StartLevel();
    FoodComponent& tray = At<FoodComponent>("Cheese");
    EXPECT_TRUE(tray.IsLackLimitFood(soda));
    for (int i = 0; i < 2; ++i) {
        Until([&] { return !tray.IsLackLimitFood(soda); });
        EXPECT_FALSE(tray.OnBtnEvent()) << "it is still flying";
        Play(0.3f);
        EXPECT_FALSE(At<CookComponent>("JuiceMachine").OnBtnEvent()) << "there is no room for another one";
        EXPECT_TRUE(tray.OnBtnEvent());
        EXPECT_FALSE(tray.OnBtnEvent());
    }
}

// The fourth restaurant's engine fills three places at once, and each is tapped separately.
TEST_F(DeskControllerTest, EachPretzelIsTakenSeparately) {
    constexpr int pretzel = 10;
    EnterRestaurant(4001);
    StartLevel();
    Until([&] { return !At<FoodComponent>("Pretzel3").IsLackLimitFood(pretzel); }, 20);
    Play(0.3f);                                      // until then they are flying
    for (const char* place : {"ResponseArea/Pretzel1", "ResponseArea/Pretzel2"})
        level->DeskCtr->CheckClickEvent(level->DeskCtr->Owner().Find(place)->Local(), false);
    Until([&] { return MasterComponent::Instance()->IsIdle(); }, 20);
    for (PlateComponent* hand : MasterComponent::Instance()->GetPlateComponents("Default")) {
        EXPECT_EQ(hand->CurrentFoodId, pretzel);
        EXPECT_TRUE(hand->Owner().ActiveInTree());
    }
    EXPECT_FALSE(At<FoodComponent>("Pretzel3").IsLackLimitFood(pretzel));
}

TEST_F(DeskControllerTest, StovesThatShareASocketTakeTurns) {
    constexpr int plums = 3, cone = 4;
    EnterRestaurant(4006);
    StartLevel();
    CookComponent &kettle = At<CookComponent>("Kettle"), &ice = At<CookComponent>("IceMachine");
    EXPECT_TRUE(kettle.StartProcessRawFoodWork(plums));
    EXPECT_FALSE(ice.StartProcessRawFoodWork(cone));
    Until([&] { return !kettle.IsWork(); });
    EXPECT_FALSE(ice.StartProcessRawFoodWork(cone)) << "the kettle is keeping the punch warm";
    EXPECT_TRUE(kettle.OnBtnEvent());
    EXPECT_TRUE(ice.StartProcessRawFoodWork(cone));

    level->AreaLevels[kettle.BaseAreaId] = 1;
    level->DeskCtr->ResetByGame();
    EXPECT_TRUE(kettle.StartProcessRawFoodWork(plums));
    EXPECT_TRUE(ice.StartProcessRawFoodWork(cone)) << "the kettle has its own plug now";
}

TEST_F(DeskControllerTest, TappingAStoveAlsoTapsLinkedStoves) {
    EnterRestaurant(1007, [](MapConfigSet& tables, Node&) {
        auto grill = [&](const char* name) { return std::ranges::find(tables.CookRegionConfigs, name, &CookRegionConfig::HungNode); };
        grill("Grill2")->TriggerCooker = grill("Grill1")->AreaId;
    });
    StartLevel();
    CookComponent &first = At<CookComponent>("Grill1"), &second = At<CookComponent>("Grill2");
    MasterComponent& chef = *MasterComponent::Instance();
    level->DeskCtr->AddChildFoodToPlate(rawPatty);
    first.OnBtnClick(true);
    Until([&] { return chef.IsIdle(); });
    EXPECT_TRUE(second.IsWork()) << "the linked one comes first";
    EXPECT_FALSE(first.IsWork());

    first.StartProcessRawFoodWork(rawPatty);
    second.InstantWorkForGameGuide();
    first.OnBtnClick(true);
    Until([&] { return chef.IsIdle(); });
    EXPECT_TRUE(first.IsWork());
    EXPECT_TRUE(second.IsIdle()) << "only the second stove had something to do";
}

// Even if the game returns to the foreground during the pause. If the player switches sounds off there, the stove stays silent after it.
TEST_F(DeskControllerTest, AStoveIsSilentDuringAPause) {
    EnterRestaurant(1007);
    StartLevel();
    At<CookComponent>("Grill1").StartProcessRawFoodWork(rawPatty);
    auto sizzles = [] {
        for (int id = 1; id < 999; ++id)
            if (Ref<Track> track = Sound::Instance().Effect(id); track && track->Playing() && track->Length() > 0) return true;
        return false;
    };
    Play(0.5f);
    EXPECT_TRUE(sizzles());
    GameEventDispatcher::Dispatch(GamePauseEvent{});
    Play(3);                                         // by then, all other sounds have ended
    Sound::Instance().ResumeEffects();
    EXPECT_FALSE(sizzles());
    Sound::Instance().SetEffectsOn(false);
    GameEventDispatcher::Dispatch(GameResumeEvent{});
    EXPECT_FALSE(sizzles());
}

// Taps for a whole burger, and for the next patty on the grill. A tap on a stove that is still busy when the chef gets there has no effect.
TEST_F(DeskControllerTest, TapsKeepTheirOrder) {
    EnterRestaurant(1007);
    StartLevel();
    CookComponent& grill = At<CookComponent>("Grill1");
    PlateComponent& plate = *level->DeskCtr->PlateComponents[0];
    grill.StartProcessRawFoodWork(rawPatty);
    grill.OnBtnClick(true);
    Until([] { return MasterComponent::Instance()->IsIdle(); });
    EXPECT_TRUE(grill.IsWork());
    Until([&] { return !grill.IsWork(); });
    for (BaseComponent* tapped : std::initializer_list<BaseComponent*>{&grill, &At<FoodComponent>("Bread"), &plate,
                                                                       &At<FoodComponent>("RawSteak"), &grill})
        tapped->OnBtnClick(true);
    Until([&] { return plate.CurrentFoodId != 0; });
    EXPECT_EQ(plate.CurrentFoodId, burger);
    Until([] { return MasterComponent::Instance()->IsIdle(); });
    EXPECT_TRUE(grill.IsWork());
}

TEST_F(DeskControllerTest, ATappedPlaceNodsEvenIfThereIsNothingToDo) {
    EnterRestaurant(1002);
    StartLevel();
    MasterComponent& chef = *MasterComponent::Instance();
    for (int i = 0; i < 2; ++i) level->DeskCtr->AddChildFoodToPlate(soda);
    chef.RefreshHands();
    FoodComponent& steak = At<FoodComponent>("RawSteak");
    Node& picture = *CommonUtils::FindDoScaleChildren(steak.Owner()).front();
    steak.OnBtnClick(true);
    Until([&] { return picture.Scale() != Vec2{1, 1}; });
    EXPECT_TRUE(InHand(soda));
}

// The place sinks at once, and nods when the chef comes. A chef who is there already makes it nod at once.
TEST_F(DeskControllerTest, ATappedPlaceMovesAtOnce) {
    EnterRestaurant(1002);
    StartLevel();
    FoodComponent& steak = At<FoodComponent>("RawSteak");
    Node& picture = *CommonUtils::FindDoScaleChildren(steak.Owner()).front();
    auto seen = [&] { return picture.Scale().x * picture.PressFactor(); };
    steak.OnBtnClick(true);
    Play(0.06f);
    EXPECT_LT(seen(), 0.95f);
    Play(1);
    steak.OnBtnClick(true);
    Until([&] { return seen() > 1.08f; }, 0.15f);
    Play(1);
    EXPECT_EQ(seen(), 1);
}

TEST_F(DeskControllerTest, AnOrderedDishStaysInHand) {
    EnterRestaurant(1002);
    StartLevel();
    Customer* guest = nullptr;
    Until([&] { return (guest = level->CustomerMgr->NewestCustomer.get()) && guest->CanProvideFood(); }, 30);
    int wanted = guest->TimelineInfo.NewFoods[0];
    int other = wanted == soda ? burger : soda;
    PlateComponent& plate = *level->DeskCtr->PlateComponents[0];
    for (int first : {wanted, other}) {
        plate.Reset();
        MasterComponent::Instance()->Reset();
        for (int dish : {first, wanted + other - first}) level->DeskCtr->AddChildFoodToPlate(dish);
        MasterComponent::Instance()->RefreshHands();
        plate.OnBtnClick(true);
        Until([&] { return plate.CurrentFoodId != 0; });
        EXPECT_EQ(plate.CurrentFoodId, other);
        EXPECT_TRUE(InHand(wanted));
    }
}

// Closer together, one of them would hide the other.
TEST_F(DeskControllerTest, TheHelperKeepsItsDistanceFromTheChef) {
    EnterRestaurant(1004);
    level->mHelperID = "0";
    StartLevel();
    Play(4);                                         // the helper comes in
    MasterComponent& chef = *MasterComponent::Instance();
    for (const char* stove : {"Grill1", "JuiceMachine"}) {
        level->DeskCtr->AddChildFoodToPlate(rawPatty);
        chef.RefreshHands();
        At<CookComponent>(stove).OnBtnClick(true);
        Play(3);
        Picture(fmt::format("helper-{}.png", stove));
        EXPECT_GT(std::abs(HelperManager::Instance().Main()->Owner().Local().x - chef.Owner().Local().x), 130);
    }
}

TEST_F(DeskControllerTest, TheHelperWalksThroughEachKitchenAndStaysInSight) {
    for (int levelId : {1008, 2008, 3008, 4008}) {
        SCOPED_TRACE(levelId);
        EnterRestaurant(levelId);
        level->mHelperID = "0";
        StartLevel();
        Play(2);                                     // the helper comes in
        const Node& helper = HelperManager::Instance().Main()->Owner();
        RobotController player(*level);
        player.Running = true;
        float before = helper.Local().x, farthest = 0, fastest = 0, way = 0;
        for (int frame = 0; frame < 60 * 40; ++frame) {
            player.Tick(1 / 60.0f);
            Frames();
            float x = helper.Local().x, step = std::abs(x - before);
            before = x;
            farthest = std::max(farthest, std::abs(x));
            fastest = std::max(fastest, step);
            way += step;
        }
        EXPECT_LT(farthest, 560);
        EXPECT_LT(fastest, 40) << "in one frame";
        EXPECT_GT(way, 100) << "the helper should have gone to a stove";
        level->MapRoot->Leave();
        LeaveLevel();
    }
}

TEST_F(DeskControllerTest, AFigureVisitsEachWorkingStove) {
    for (CookAnimType kind : {CookAnimType::Bottle, CookAnimType::Spoon, CookAnimType::BottleAndCup, CookAnimType::Sandwich}) {
        SCOPED_TRACE(static_cast<int>(kind));
        EnterRestaurant(1005, [kind](MapConfigSet& tables, Node& kitchen) {
            kitchen.Make("Bottle").Make("Normal").Make("Level0");
            for (const char* grill : {"Grill1", "Grill2"}) {
                auto row = std::ranges::find(tables.CookRegionConfigs, grill, &CookRegionConfig::HungNode);
                row->AnimNode = "Bottle";
                row->AnimType = kind;
                kitchen.Find(std::string(grill) + "/Normal/Level0")->Make("AnimNode");
            }
        });
        StartLevel();
        Node& bottle = *level->DeskCtr->Owner().Find("Bottle");
        Vec2 home = bottle.World();
        std::vector<std::string> visits;
        At<CookComponent>("Grill1").StartProcessRawFoodWork(rawPatty);
        Play(0.5f);
        At<CookComponent>("Grill2").StartProcessRawFoodWork(rawPatty);
        for (int frame = 0; frame < 60 * 7; ++frame) {
            Frames();
            for (const char* grill : {"Grill1", "Grill2"})
                if ((At<CookComponent>(grill).GetAnimNodePos() - bottle.World()).Length() < 0.001f &&
                    (visits.empty() || visits.back() != grill))
                    visits.push_back(grill);
        }
        EXPECT_THAT(visits, testing::ElementsAre("Grill1", "Grill2"));
        EXPECT_LT((bottle.World() - home).Length(), 0.001f);
    }
}

TEST_F(DeskControllerTest, FinishedFoodCanBeTakenFromItsDish) {
    EnterRestaurant(1002, [](MapConfigSet& tables, Node&) { tables.CookRegionConfigs[0].DishNode = "Cheese"; });
    StartLevel();
    CookComponent& grill = At<CookComponent>("Grill1");
    CookDishComponent& dish = At<CookDishComponent>("Cheese");
    grill.StartProcessRawFoodWork(rawPatty);
    EXPECT_FALSE(dish.OnBtnEvent());
    Until([&] { return !grill.IsWork(); });
    dish.OnBtnClick(true);
    Until([&] { return InHand(barePatty); });
    EXPECT_TRUE(grill.IsIdle());
}

TEST_F(DeskControllerTest, FoodCookedByAGuideTriggersNoOtherGuide) {
    EnterRestaurant(1002);
    StartLevel();
    std::vector<GGEventTypeEnum> events;
    auto listens = EventDispatcher::Listen<GuideGameEvent>([&](const GuideGameEvent& event) { events.push_back(event.GuideEventType); });
    CookComponent& grill = At<CookComponent>("Grill1");
    grill.InstantWorkForGameGuide();
    EXPECT_FALSE(grill.IsIdle() || grill.IsWork());
    Frames(2);
    EXPECT_THAT(events, testing::Not(testing::Contains(GGEventTypeEnum::FoodDone)));
    EXPECT_TRUE(grill.OnBtnEvent());
    EXPECT_TRUE(InHand(barePatty));
}

TEST_F(DeskControllerTest, AnUpgradedStoveDropsInAndIsReported) {
    EnterRestaurant(1002);
    Node* grill = level->DeskCtr->Owner().Find("Grill1");
    Vec2 place = grill->Local();
    std::vector<Ref<Node>> shown;
    auto finished = EventDispatcher::Listen<UpGradeFinishEvent>([&](const UpGradeFinishEvent& event) { shown = event.Shown; });
    EventDispatcher::Raise(UpGradeEvent{{{.id = 11, .level = 1}, {.id = 13, .level = 1}}});   // the second one isn't in this kitchen yet
    Frames(5);
    EXPECT_GT(grill->Local().y, place.y);
    Play(1.1f);
    EXPECT_THAT(shown, testing::ElementsAre(Ref<Node>(grill), Ref<Node>(level->DeskCtr->Owner().Find("Stars/Grill1"))));
    EXPECT_EQ(grill->Local(), place);
}

// The chef holds two waffles, one of them with berries. Cream would make a different dish of each.
TEST_F(DeskControllerTest, CreamGoesOnTheOrderedWaffle) {
    static constexpr int bareWaffle = 8, berries = 50, cream = 51, berryWaffle = 53, creamWaffle = 55, fullWaffle = 56;
    auto wanted = [this] {
        return std::ranges::any_of(level->DeskCtr->TableComponents, [](const TableComponent* table) {
            if (!table->Customer || !table->Customer->CanProvideFood()) return false;
            auto foods = table->Customer->OrderController->GetDemandFoods();
            return std::ranges::find(foods, creamWaffle, &FoodConfig::Id) != foods.end();
        });
    };
    for (bool sold : {false, true}) {
        EnterRestaurant(3007, [sold](MapConfigSet& tables, Node&) {
            if (sold) std::ranges::find(tables.FoodConfigs, fullWaffle, &FoodConfig::Id)->UnlockLevel = 3001;
        });
        StartLevel();
        if (sold) Until(wanted, 60);
        for (int food : {bareWaffle, bareWaffle, berries, cream}) level->DeskCtr->AddChildFoodToPlate(food);
        EXPECT_TRUE(InHand(berryWaffle) && InHand(creamWaffle)) << sold;
    }
}

}  // namespace
