#include "game/level/customers/CustomerManager.h"

#include "engine/motion/Figure.h"
#include "engine/ui/Template.h"
#include "game/save/StorageMaps.h"
#include "game/world/ClientMgr.h"
#include "tests/game/level/GuestFixture.h"

namespace {

struct CustomerManagerTest : GuestFixture {
    CustomerManager& guests = *level.CustomerMgr;
};

TEST_F(CustomerManagerTest, EachWaveHasItsOwnGapsAndPatience) {
    SetLevel({.PromptLocation = {10, 20}, .PatientTime = {50, 40, 30}, .CustomerGapTime = {1, 0.8f, 0.6f}}, {});
    struct Case {
        int from, to;
        float gap, patience;
    };
    for (const Case& each : {Case{0, 9, 10, 50}, {10, 13, 0, 40}, {14, 19, 8, 40}, {20, 23, 0, 30}, {24, 40, 6, 30}}) {
        for (int index = each.from; index <= each.to; ++index) {
            auto guest = Customer::Make(level, index, {.Time = 10, .NewFoods = {1}});
            EXPECT_FLOAT_EQ(guest->TimelineInfo.Time, each.gap) << index;
            EXPECT_FLOAT_EQ(guest->PatientTime, each.patience) << index;
        }
    }
    EXPECT_FLOAT_EQ(Customer::Make(level, 0, {.CustomerType = 5, .NewFoods = {1}})->GetCurrentPatienceRatio(), 0.5f) << "a bad mood";
}

TEST_F(CustomerManagerTest, ARetriedLevelKeepsAllItsGuests) {
    // Raw meat is in no group and cannot be ordered; a burger's parts have groups of their own.
    SetLevel({.SimSlotCount = 3, .ShuffleTimeline = 1, .LoopFlag = 1, .OverlappedDefaultPatience = 40, .CustomerGapTime = {0.5f}},
             {{.Time = 4, .Foods = {7, 1}}, {.Time = 4, .Foods = {2}}, {.Time = 4, .Foods = {}}, {.Time = 4, .Foods = {43}}});
    auto& restaurant = ClientMgr::Instance().GetStorageCookUpgradeData(level.MapId);
    restaurant.FailLevelId = level.LevelId;
    restaurant.FailCount = 1;
    guests.Init(level);
    EXPECT_EQ(guests.GetLeftCustomerCount(), 3);
    guests.AddMoreCustomer(2, true);
    EXPECT_GE(guests.GetLeftCustomerCount(), 4);
    for (const TimelineCustomerInfo& row : level.TimelineConfig->Infos) {
        EXPECT_EQ(row.Time, 4) << "the table must stay as it is";
        EXPECT_TRUE(row.NewFoods.empty());
    }
    ExpectLog(testing::HasSubstr("has 4 guests, not 9"));
    guests.AddMoreCustomer(9, true);
    ExpectLog(testing::HasSubstr("unknown food"));
    EXPECT_FALSE(Customer::Make(level, 0, {.NewFoods = {999}}));
}

TEST_F(CustomerManagerTest, EveryFigureAppearsBeforeAnyRepeats) {
    AvatarConfig& avatars = AvatarConfig::Instance();
    avatars.Init();
    ASSERT_EQ(avatars.Names.size(), 15u) << "still the same after a second Init";
    std::set<std::string> drawn;
    for (int i = 0; i < 15; ++i) drawn.insert(avatars.RandomGetName({}, level, i));
    EXPECT_EQ(drawn.size(), 15u);
    std::vector<std::string> others(avatars.Names.begin() + 1, avatars.Names.end());
    for (int i = 0; i < 20; ++i) EXPECT_EQ(avatars.RandomGetName(others, level, i), avatars.Names[0]);
    ExpectLog(testing::HasSubstr("all guests are blocked here"));
    EXPECT_FALSE(avatars.RandomGetName(avatars.Names, level, 0).empty());

    Node& room = FromXml("<canvas name='Room'><image name='Wall' anchor='fill' color='#ffe6bf'/></canvas>");
    for (size_t i = 0; i < avatars.Names.size(); ++i) {
        Node* guest = Templates::Instance().Make("Character/" + avatars.Names[i] + "_shadow", &room);
        ASSERT_TRUE(guest);
        guest->SetScale(0.72f);
        guest->SetLocal({-575 + 165.0f * static_cast<float>(i % 8), i < 8 ? 60 : -330.0f});
        Figure& figure = *guest->GetBelow<Figure>();
        const auto& actions = *NPCConfigManager::Instance().NPCActionConfigsMap.Find(avatars.Names[i]);
        for (const ActionConfig& action : actions)
            EXPECT_NE(figure.Play(action.AnimationId, 1, true, 0), 0) << avatars.Names[i] << " cannot " << action.AnimationId;
        figure.Play(actions[i % actions.size()].AnimationId, 1, true, 0);
    }
    Play(0.3f);
    Picture("guests.png");
}

}  // namespace
