#include "game/level/customers/Customer.h"

#include "game/level/customers/Avatar.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/voziver/DeskController.h"
#include "game/level/voziver/TableComponent.h"
#include "tests/game/level/GuestFixture.h"

namespace {

struct CustomerTest : GuestFixture {
    CustomerTest() {
        Node& room = FromXml(R"(<canvas name="Room"><image name="Wall" anchor="fill" color="#ffe6bf"/>
            <node name="GameIn"><node name="NPC" at="0 -150"><node name="Entrance1" at="-800 0"/><node name="Entrance2" at="800 0"/>
            <node name="Seat1" at="-465 0"/><node name="Seat2" at="-155 0"/><node name="Seat3" at="155 0"/><node name="Seat4" at="465 0"/></node>
            <image name="Counter" at="0 -220" size="2000 310" color="#c9824b"/></node></canvas>)");
        auto& desk = room.Find("GameIn")->Add<DeskController>();
        level.DeskCtr = desk;
        for (const NPCAttrConfig& looks : GameConfigManager::Instance().npcAttrCfgs)
            if (looks.mapId == 1) level.NPCAttrConfigs[looks.NPCName] = &looks;
        desk.Init(level);
    }
    void Come(std::vector<TimelineCustomerInfo> who, CopyConfig rules = {.SimSlotCount = 4, .ShuffleTimeline = 1, .OverlappedDefaultPatience = 40}) {
        Set(std::move(rules), std::move(who));
        guests.Init(level);
    }
    void Run(float seconds) {
        for (float time = 0; time < seconds; time += 0.05f) {
            guests.Tick(0.05f);
            Frames(1, 0.05f);
        }
    }
    // As the kitchen does it.
    bool Serve(int food, const Customer& guest) {
        auto match = guests.GetMatchOrderByFoodId(food, guest.SeatNode->Name());
        if (!match) return false;
        match->Customer->OrderController->FreezedOrderFoodIndexList.push_back(match->index);
        match->Customer->ProvideFood(match->foodId, match->index);
        return true;
    }

    CustomerManager& guests = *level.CustomerMgr;
};

TEST_F(CustomerTest, HeComesOrdersEatsAndLeaves) {
    std::vector<std::string> told;
    auto fed = GameEventDispatcher::Listen<OrderFinishEvent>([&](const auto& event) { told.push_back(fmt::format("{} is full", event.Guest->CustomerIndex)); });
    auto hungry = GameEventDispatcher::Listen<OrderHalfDoneEvent>([&](const auto& event) { told.push_back(fmt::format("{} is hungry", event.Guest->CustomerIndex)); });
    Come({{.Time = 0.5f, .Foods = {1, 7}}, {.Time = 5, .CustomerType = 5, .Foods = {1}}});
    Run(4);
    Picture("guest_reads.png");
    Run(5);
    Customer& first = *guests.CustomerBornList[0];
    float before = first.PatientTime;
    EXPECT_TRUE(Serve(7, first));
    EXPECT_FALSE(Serve(7, first)) << "he has ordered one";
    EXPECT_FLOAT_EQ(first.PatientTime, std::min(before + 5, 40.0f));
    Run(0.4f);
    Picture("guests_wait.png");
    EXPECT_TRUE(Serve(1, first));
    EXPECT_TRUE(guests.SatisfiedSet.contains(0));
    Run(0.6f);
    Picture("guest_eats.png");
    Run(1.5f);
    EXPECT_EQ(guests.GetCustomerCountOnScreen(), 2) << "he cheers first";
    Run(17);
    Picture("guest_angry.png");
    EXPECT_EQ(level.LevelResult->CustomerAngryCount, 1);
    Run(10);
    EXPECT_EQ(guests.GetLeftCustomerCount(), 0);
    EXPECT_TRUE(guests.CustomerWasteList.empty());
    EXPECT_EQ(level.LevelResult->CustomerLeaveCount, 1);
    EXPECT_THAT(told, testing::ElementsAre("0 is full", "1 is hungry"));
}

TEST_F(CustomerTest, HelpReachesWhomItCanHelp) {
    Come({{.Time = 0, .Foods = {1}}, {.Time = 0, .Foods = {1}}, {.Time = 0, .Foods = {1}}, {.Time = 0, .Foods = {1}}, {.Time = 0, .CustomerType = 5, .Foods = {1}}},
         {.LevelFailType = 3, .SimSlotCount = 5, .ShuffleTimeline = 1, .OverlappedDefaultPatience = 40});
    EXPECT_FALSE(guests.TryUseSmallFood());
    EXPECT_FALSE(guests.UseBigFood());
    Run(20);
    ASSERT_EQ(guests.GetCustomerCountOnScreen(), 5) << "the last one finds no seat";
    Customer &served = *guests.CustomerBornList[0], &second = *guests.CustomerBornList[1], &standing = *guests.CustomerBornList[4];
    EXPECT_EQ(standing.State, CustomerStateEnum::E_Enter);
    guests.Pause();
    guests.Resume();
    guests.SetCustomerPatience(1);
    EXPECT_EQ(second.GetCurrentPatienceStage(), PatienceStageEnum::E_Angry);
    guests.OnRevive();
    EXPECT_FLOAT_EQ(second.GetCurrentPatienceRatio(), 0.7f);
    Serve(1, served);
    served.CurrentProcess = 0.1f;
    second.CurrentProcess = 0.5f;
    EXPECT_TRUE(guests.TryUseSmallFood());
    EXPECT_EQ(second.GetCurrentPatienceRatio(), 1) << "not the one who has all he wants";
    Run(1);
    guests.ResetPatienceByBoost();
    EXPECT_FLOAT_EQ(guests.CustomerBornList[2]->PatientTime, 39.95f);
    EXPECT_TRUE(guests.UseBigFood());
    Run(1);
}

TEST_F(CustomerTest, ANewTryKnowsNothingOfTheOldOne) {
    Come({{.Time = 0, .Foods = {1}}, {.Time = 0, .Foods = {1}}});
    Run(6);
    Ref<TableComponent> table = guests.CustomerBornList[0]->TableComponent;
    ASSERT_TRUE(table->Customer);
    Ref<Customer> old = *guests.CustomerBornList[0];
    for (int i = 0; i < 2; ++i) level.DeskCtr->ResetSeatByName(guests.CustomerBornList[i]->SeatNode->Name());
    guests.ResetByGame();
    EXPECT_FALSE(table->Customer);
    EXPECT_EQ(guests.CustomerDiningList.size(), 2u) << "they go on to the hall";
    EXPECT_FALSE(old->Avatar->Figure().Active());
    EXPECT_EQ(guests.GetLeftCustomerCount(), 2);
    EXPECT_EQ(guests.GetCustomerCountOnScreen(), 0);
    guests.ForceProduceCustomer(5);
    EXPECT_EQ(guests.GetCustomerCountOnScreen(), 2) << "there are no more";
    EXPECT_TRUE(Serve(1, *guests.CustomerBornList[0]));
}

TEST_F(CustomerTest, WhoHasNoFigureTakesNoSeat) {
    AvatarConfig::Instance().Names = {"nobody"};
    Come({{.Time = 0, .Foods = {1}}});
    ExpectLog(testing::HasSubstr("has no figure"));
    ExpectLog(testing::HasSubstr("Character/nobody_shadow"));
    Run(1);
    EXPECT_EQ(guests.GetLeftCustomerCount(), 0);
    EXPECT_EQ(level.DeskCtr->GetEmptySeatCount(), 4);
}

}  // namespace
