#include "game/level/customers/OrderFrameController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Template.h"
#include "tests/game/level/GuestFixture.h"

namespace {

struct OrderFrameControllerTest : GuestFixture {
    Node& room = FromXml("<canvas name='Room'><image name='Wall' anchor='fill' color='#ffe6bf'/></canvas>");

    // The bubble of a guest who has read the menu.
    OrderFrameController& Order(CustomerTypeEnum kind, std::vector<int> foods, Vec2 at = {}) {
        Node& seat = room.Make("Order");
        seat.SetLocal(at);
        auto& bubble = Templates::Instance().Make("UI/Common/OrderFrame", &seat)->Add<OrderFrameController>();
        bubble.PreloadOrderFood(level);
        guests.push_back(Customer::Make(level, 0, {.CustomerType = static_cast<int>(kind), .NewFoods = std::move(foods)}));
        bubble.Init(guests.back()->TimelineInfo, level, *guests.back(), at.x > 0);
        bubble.ShowBook();
        Play(0.1f);
        bubble.ShowFood();
        return bubble;
    }
    void Serve(OrderFrameController& bubble, int food) {
        auto place = bubble.GetFoodIndex(food);
        ASSERT_TRUE(place);
        bubble.FrozenOrderFoodIndexList.push_back(*place);
        bubble.ProvideFood(food, *place);
    }
    // From left to right: D for a dish, ? for a forgotten one, T for a guest who is still thinking.
    static std::string Seen(const OrderFrameController& bubble) {
        std::string seen;
        for (Node* node : bubble.Owner().Find("__FoodFrame/__Foods")->Children())
            if (node->Active()) seen += node->Name().starts_with("__Forget") ? '?' : node->Name() == "__Tangle" ? 'T' : 'D';
        return seen;
    }

    std::vector<std::shared_ptr<Customer>> guests;
};

TEST_F(OrderFrameControllerTest, UndecidedAndForgetfulGuestsHideDishes) {
    struct Case {
        CustomerTypeEnum kind;
        std::vector<int> foods;
        std::vector<std::pair<int, std::string>> seen;   // after so many seconds
    };
    for (const Case& each : {Case{CustomerTypeEnum::E_Normal, {1, 7}, {{0, "DD"}, {30, "DD"}}},
                             Case{CustomerTypeEnum::E_Tangled, {1, 7, 10}, {{0, "T"}, {4, "DT"}, {10, "DDT"}, {16, "DDD"}, {30, "DDD"}}},
                             Case{CustomerTypeEnum::E_Forgetful, {1, 7}, {{0, "DD"}, {6, "??"}, {12, "D?"}, {18, "DD"}, {24, "??"}}}}) {
        OrderFrameController& bubble = Order(each.kind, each.foods);
        int now = 0;
        for (const auto& [time, seen] : each.seen) {
            for (; now < time; ++now) bubble.Tick(1);
            EXPECT_EQ(Seen(bubble), seen) << "kind " << static_cast<int>(each.kind) << " after " << time;
        }
    }
}

TEST_F(OrderFrameControllerTest, AServedDishIsTickedOffAndTheLastOneClosesTheBubble) {
    OrderFrameController& bubble = Order(CustomerTypeEnum::E_Forgetful, {1, 7, 1});
    bubble.Tick(6);
    EXPECT_EQ(Seen(bubble), "???");
    Serve(bubble, 7);
    EXPECT_EQ(Seen(bubble), "??D") << "a dish that is served is remembered; equal dishes stand side by side";
    Play(1);
    EXPECT_EQ(Seen(bubble), "??");
    EXPECT_EQ(bubble.GetDemandFoods().size(), 2u);
    int wrong = 7;
    EXPECT_FALSE(bubble.GetFoodIndex(wrong)) << "only one was ordered";
    Serve(bubble, 1);
    Serve(bubble, 1);
    EXPECT_TRUE(bubble.IsProvideAll());
    Play(0.5f);
    EXPECT_TRUE(bubble.Owner().Active());
    Play(1);
    EXPECT_FALSE(bubble.Owner().Active());
}

TEST_F(OrderFrameControllerTest, OrdersAndPatienceCanBeReadAtAGlance) {
    const float patience[] = {1, 0.7f, 0.45f, 0.15f};
    for (int i = 0; i < 4; ++i) {
        OrderFrameController& bubble = Order(static_cast<CustomerTypeEnum>(1 + i), std::vector<int>(1 + i % 3, 1),
                                             {-450 + 300.0f * static_cast<float>(i), 0});
        if (i == 2) Serve(bubble, 1);
        bubble.SetProgress(patience[i], true);
        EXPECT_FLOAT_EQ(bubble.ProgressCount, patience[i] * 5);
        EXPECT_EQ(bubble.PraiseTS->Active(), i == 0);
    }
    int i = 0;
    for (const char* effect : {"CharacterHappy_effect", "Combo3_effect", "Combo4_effect", "Combo5_effect"})
        Templates::Instance().Make(std::string("UI/Effect/") + effect, &room)->SetLocal({-450 + 300.0f * static_cast<float>(i++), -150});
    Play(0.4f);
    Picture("orders.png");
}

}  // namespace
