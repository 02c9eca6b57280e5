#include "game/level/customers/Customer.h"

#include "engine/core/Node.h"
#include "engine/motion/Figure.h"
#include "game/config/MapTables.h"
#include "game/level/customers/Avatar.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/kitchen/TableComponent.h"
#include "tests/game/level/LevelFixture.h"

namespace {

struct CustomerTest : LevelFixture {
    CustomerTest() { EnterRestaurant(1010); }

    // Starts a level with these guests.
    void StartWith(std::vector<TimelineCustomerInfo> guests,
                   CopyConfig rules = {.SimSlotCount = 4, .ShuffleTimeline = 1, .OverlappedDefaultPatience = 40}) {
        rules.LevelId = level->LevelId;
        level->CopyConfig = std::make_shared<CopyConfig>(std::move(rules));
        level->TimelineConfig = std::make_shared<TimelineConfig>(TimelineConfig{level->LevelId, std::move(guests)});
        GameEventDispatcher::Dispatch(GameResetEvent{});
        StartLevel();
    }
    bool Serve(int food, const Customer& guest) { return level->DeskCtr->ProvideFoodToCustomer(food, *guest.TableComponent, guest.SeatNode->Name()); }
    CustomerManager& Guests() { return *level->CustomerMgr; }
};

TEST_F(CustomerTest, AGuestComesOrdersEatsAndLeaves) {
    std::vector<std::string> events;
    auto fed = GameEventDispatcher::Listen<OrderFinishEvent>(
        [&](const auto& event) { events.push_back(fmt::format("{} is full", event.Guest->CustomerIndex)); });
    auto hungry = GameEventDispatcher::Listen<OrderHalfDoneEvent>(
        [&](const auto& event) { events.push_back(fmt::format("{} is hungry", event.Guest->CustomerIndex)); });
    StartWith({{.Time = 0.5f, .Foods = {1, 7}}, {.Time = 5, .CustomerType = 5, .Foods = {1}}, {.Time = 600, .Foods = {1}}});
    Play(4);
    Picture("guest_reads.png");
    Play(5);
    Customer& first = *Guests().CustomerBornList[0];
    float before = first.PatientTime;
    EXPECT_TRUE(Serve(7, first));
    EXPECT_FALSE(Serve(7, first)) << "only one was ordered";
    EXPECT_FLOAT_EQ(first.PatientTime, std::min(before + 5, 40.0f));
    Play(0.4f);
    Picture("guests_wait.png");
    EXPECT_TRUE(Serve(1, first));
    EXPECT_TRUE(Guests().SatisfiedSet.contains(0));
    Play(0.6f);
    Picture("guest_eats.png");
    Play(1.5f);
    EXPECT_EQ(Guests().GetCustomerCountOnScreen(), 2) << "the served guest cheers first";
    Play(17);
    Picture("guest_angry.png");
    EXPECT_EQ(level->LevelResult->CustomerAngryCount, 1);
    Play(10);
    EXPECT_EQ(Guests().GetLeftCustomerCount(), 1) << "the one who comes much later";
    EXPECT_TRUE(Guests().CustomerWasteList.empty());
    EXPECT_EQ(level->LevelResult->CustomerLeaveCount, 1);
    EXPECT_THAT(events, testing::ElementsAre("0 is full", "1 is hungry"));
}

TEST_F(CustomerTest, TreatsReachTheGuestsWhoNeedThem) {
    StartWith({{.Time = 0, .Foods = {1}},
               {.Time = 0, .Foods = {1}},
               {.Time = 0, .Foods = {1}},
               {.Time = 0, .Foods = {1}},
               {.Time = 0, .CustomerType = 5, .Foods = {1}}},
              {.LevelFailType = 3, .SimSlotCount = 5, .ShuffleTimeline = 1, .OverlappedDefaultPatience = 40});
    EXPECT_FALSE(Guests().TryUseSmallFood());
    EXPECT_FALSE(Guests().UseBigFood());
    Play(20);
    ASSERT_EQ(Guests().GetCustomerCountOnScreen(), 5) << "the last one finds no seat";
    Customer &served = *Guests().CustomerBornList[0], &second = *Guests().CustomerBornList[1], &standing = *Guests().CustomerBornList[4];
    EXPECT_EQ(standing.State, CustomerStateEnum::E_Enter);
    Guests().Pause();
    Guests().Resume();
    Guests().SetCustomerPatience(1);
    EXPECT_EQ(second.GetCurrentPatienceStage(), PatienceStageEnum::E_Angry);
    Guests().OnRevive();
    EXPECT_FLOAT_EQ(second.GetCurrentPatienceRatio(), 0.7f);
    Serve(1, served);
    served.CurrentProcess = 0.1f;
    second.CurrentProcess = 0.5f;
    EXPECT_TRUE(Guests().TryUseSmallFood());
    Until([&] { return !second.IsSmallFoodNow; });
    EXPECT_EQ(second.GetCurrentPatienceRatio(), 1) << "not the guest who has been served";
    Play(1);
    Guests().ResetPatienceByBoost();
    EXPECT_FLOAT_EQ(Guests().CustomerBornList[2]->PatientTime, 39.95f);
    EXPECT_TRUE(Guests().UseBigFood());
    Play(1);
}

TEST_F(CustomerTest, ARestartClearsTheOldGuests) {
    StartWith({{.Time = 0, .Foods = {1}}, {.Time = 0, .Foods = {1}}});
    Play(6);
    Ref<TableComponent> table = Guests().CustomerBornList[0]->TableComponent;
    ASSERT_TRUE(table->Customer);
    Ref<Customer> old = *Guests().CustomerBornList[0];
    for (int i = 0; i < 2; ++i) level->DeskCtr->ResetSeatByName(Guests().CustomerBornList[i]->SeatNode->Name());
    Guests().ResetByGame();
    EXPECT_FALSE(table->Customer);
    EXPECT_EQ(Guests().CustomerDiningList.size(), 2u) << "they go on to the hall";
    EXPECT_FALSE(old->Avatar->Figure().Active());
    EXPECT_EQ(Guests().GetLeftCustomerCount(), 2);
    EXPECT_EQ(Guests().GetCustomerCountOnScreen(), 0);
    Guests().ForceProduceCustomer(5);
    EXPECT_EQ(Guests().GetCustomerCountOnScreen(), 2) << "there are no more guests";
    EXPECT_TRUE(Serve(1, *Guests().CustomerBornList[0]));
}

TEST_F(CustomerTest, AnotherChanceKeepsTheLeavingGuest) {
    StartWith({{.Time = 0, .Foods = {1, 1}}},
              {.LevelPassType = 1, .LevelPassValue = 1, .LevelFailType = 3, .SimSlotCount = 4, .ShuffleTimeline = 1,
               .OverlappedDefaultPatience = 5});
    Until([this] { return Guests().NewestCustomer && Guests().NewestCustomer->CanProvideFood(); });
    Customer& last = *Guests().NewestCustomer;
    EXPECT_TRUE(Serve(1, last));
    for (int chance = 1; chance <= 2; ++chance) {
        Until([this] { return Scene().IsPause(); }, 20);
        Picture("guest_leaves.png");
        EXPECT_EQ(Result().TriggeredFailedType, GameFailedTypeEnum::E_Leave);
        GameEventDispatcher::Dispatch(GameBuyChanceReviveEvent{});
        Play(0.5f);
        EXPECT_FALSE(Scene().IsPause()) << "the chance was paid for";
        EXPECT_NEAR(last.GetCurrentPatienceRatio(), 0.7f, 0.15f);
        EXPECT_EQ(Result().CustomerLeaveCount, 0);
    }
    Until([&] { return Serve(1, last); });                   // the order shows again once the window about the loss has closed
    Play(5);
    EXPECT_TRUE(Result().IsSuccess);
}

TEST_F(CustomerTest, PaidGuestsComeSoon) {
    StartWith({{.Time = 600, .Foods = {1}}, {.Time = 600, .Foods = {1}}});
    Guests().ForceProduceCustomer(2);
    Guests().AddMoreCustomer(1, true);
    Until([this] { return Guests().GetCustomerCountOnScreen() == 3; }, 10);
}

TEST_F(CustomerTest, AMerryGuestCheersTheOthersUp) {
    StartWith({{.Time = 0, .CustomerType = 4, .Foods = {1}}, {.Time = 0, .Foods = {1}}});
    Until([this] { return Guests().GetCustomerCountOnScreen() == 2 && Guests().NewestCustomer->CanProvideFood(); });
    Customer &merry = *Guests().CustomerBornList[0], &other = *Guests().CustomerBornList[1];
    Guests().SetCustomerPatience(1);
    float before = other.GetCurrentPatienceRatio();
    EXPECT_TRUE(Serve(1, merry));
    EXPECT_FLOAT_EQ(other.GetCurrentPatienceRatio(), before + 0.2f);
}

TEST_F(CustomerTest, ACheeringGuestKeepsTheSeat) {
    StartWith({{.Time = 0, .Foods = {1}}, {.Time = 600, .Foods = {1}}});
    Until([this] { return Guests().NewestCustomer && Guests().NewestCustomer->CanProvideFood(); });
    Customer& first = *Guests().NewestCustomer;
    int seats = level->DeskCtr->GetEmptySeatCount();
    EXPECT_TRUE(Serve(1, first));
    first.TableComponent->CollectGold();
    EXPECT_EQ(level->DeskCtr->GetEmptySeatCount(), seats);
    Until([&] { return first.State == CustomerStateEnum::E_WalkOut; });
    EXPECT_EQ(level->DeskCtr->GetEmptySeatCount(), seats + 1);
}

TEST_F(CustomerTest, AWalkingGuestStopsDuringAPause) {
    StartWith({{.Time = 0, .Foods = {1}}, {.Time = 600, .Foods = {1}}});
    Until([this] { return Guests().NewestCustomer && Guests().NewestCustomer->Avatar; });
    Customer& guest = *Guests().NewestCustomer;
    Node& figure = guest.Avatar->Figure();
    auto action = [&] { return figure.GetBelow<Figure>()->Playing(1)->name; };
    Play(0.5f);
    Vec2 place = figure.Local();
    for (int i = 0; i < 2; ++i) Guests().Pause();    // first for a window, then for a pause as well
    Play(0.5f);
    EXPECT_EQ(figure.Local(), place);
    EXPECT_EQ(action(), "stand");
    Guests().Resume();
    EXPECT_EQ(action(), "walk");
    Until([&] { return guest.CanProvideFood(); });
}

TEST_F(CustomerTest, AGuestWithoutAFigureTakesNoSeat) {
    AvatarConfig::Instance().Names = {"nobody"};
    StartWith({{.Time = 0, .Foods = {1}}, {.Time = 600, .Foods = {1}}});
    ExpectLog(testing::HasSubstr("has no figure"));
    Play(1);
    EXPECT_EQ(Guests().GetLeftCustomerCount(), 1);
    EXPECT_EQ(level->DeskCtr->GetEmptySeatCount(), 4);
}

}  // namespace
