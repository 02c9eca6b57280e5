/*
 * Walks a role around a small ring of zone points and checks which path it takes, in what order it
 * does its tasks, and how it copes with places that are out of reach. The fixture builds the nodes
 * by hand, so no level has to run. Tests queue tasks with AddTask and then feed time in through
 * Tick or Walk; a task's callback runs when the role has arrived. Places are tied to their points
 * by name alone, through AddZonePointOfArea.
 */
#include "game/level/roles/RoleComponent.h"

#include "game/config/GameConfigManager.h"
#include "game/level/kitchen/BaseComponent.h"
#include "game/level/roles/ComboManager.h"
#include "game/level/roles/MasterComponent.h"
#include "tests/Fixture.h"

namespace {

// Counts the visits.
struct Place : BaseComponent {
    bool Precheck_OnBtnEvent() const override { return true; }
    bool OnBtnEvent() override {
        ++visits;
        return true;
    }
    int visits = 0;
};

}  // namespace

// Ten points in a ring, 100 units apart: 0 to 4 along the counter, and back above it.
struct RoleComponentTest : Fixture {
    RoleComponentTest() {
        GameConfigManager::InitConfigs();
        for (int i = 0; i < 10; ++i) {
            Node& point = zone.Make(std::to_string(i));
            // Point 5 lies at (400, 100), right above point 4, and point 9 at (0, 100), right
            // above point 0, which closes the ring.
            point.SetLocal(i < 5 ? Vec2{i * 100.0f, 0} : Vec2{(9 - i) * 100.0f, 100});
            point.Make(i < 5 ? "MasterSeat1" : "MasterSeat0");
        }
        role.Owner().Make("Model");
        role.InitMoveZone(zone, {{"MasterSeat0", &behind}, {"MasterSeat1", &before}});
        role.Reset();
        role.SetPosition(0);
    }
    Place& Make(const std::string& name, std::vector<int> points) {
        for (int point : points) role.AddZonePointOfArea(name, point);
        return kitchen.Make(name).Add<Place>();
    }
    void Walk(float seconds) {
        for (float left = seconds; left > 0; left -= 1 / 60.0f) role.Tick(1 / 60.0f);
    }

    // Members are built in this order and before the constructor's body: the kitchen has to come
    // first, since all the other nodes are made in it.
    Node& kitchen = FromXml("<node name='Kitchen'/>");
    Node &zone = kitchen.Make("MoveZone"), &behind = kitchen.Make("MasterSeat0"), &before = kitchen.Make("MasterSeat1");
    RoleComponent& role = kitchen.Make("Master").Add<RoleComponent>();
};

TEST_F(RoleComponentTest, TakesThePathWithFewerPoints) {
    EXPECT_EQ(role.FindPath(2, 8), (std::vector{2, 1, 0, 9, 8}));
    EXPECT_EQ(role.FindPath(8, 1), (std::vector{8, 9, 0, 1}));
    EXPECT_EQ(role.FindPath(0, 5), (std::vector{0, 9, 8, 7, 6, 5}));   // both ways have six points
    EXPECT_EQ(role.FindPath(3, 3), std::vector{3});
    EXPECT_TRUE(role.FindPath(0, 10).empty());
    // This opens the ring: the short way 0, 9, 8 is gone, and only the long one through nine
    // points is left.
    zone.Find("9")->Destroy();
    EXPECT_EQ(role.FindPath(0, 8), (std::vector{0, 1, 2, 3, 4, 5, 6, 7, 8}));
}

TEST_F(RoleComponentTest, DoesTasksInOrder) {
    // From point 0 the grill is two steps away by point 8 and four by point 4. The bin at 9 is
    // then one step back.
    Place &near = Make("Near", {0}), &grill = Make("Grill", {8, 4}), &bin = Make("Bin", {9});
    std::string order;
    role.AddTask(near, [&] { order += "near "; });
    role.AddTask(grill, [&] { order += "grill "; });
    role.AddTask(bin, [&] { order += "bin "; });
    role.Tick(1 / 60.0f);
    EXPECT_EQ(order, "near ");                       // already there: no step, no wait
    Walk(5);
    EXPECT_EQ(order, "near grill bin ");
    EXPECT_EQ(role.CurIndex(), 9);
    EXPECT_EQ(role.Owner().Parent(), &behind);
    EXPECT_EQ(role.CurComponent, &bin);
    EXPECT_TRUE(role.IsIdle());
}

TEST_F(RoleComponentTest, SkipsPlacesThatCannotBeReached) {
    Place &nowhere = Make("Nowhere", {}), &gone = Make("Gone", {3}), &grill = Make("Grill", {2});
    bool there = false;
    role.AddTask(nowhere, [] { FAIL(); });
    role.AddTask(gone, [] { FAIL(); });
    role.AddTask(grill, [&] { there = true; });
    // The place vanishes while its task is already queued, so the role has to notice this later
    // and go on to the grill.
    gone.Owner().Destroy();
    ExpectLog(testing::HasSubstr("cannot reach Nowhere"));
    Walk(2);
    EXPECT_TRUE(there);
}

TEST_F(RoleComponentTest, SpeedDoesNotDependOnTheFrameRate) {
    Place& grill = Make("Grill", {4});
    role.AddTask(grill);
    // Both runs last half a second, 5 × 0.1 and 25 × 0.02. A role that moved by a fixed amount per
    // frame would get five times as far in the second.
    for (int i = 0; i < 5; ++i) role.Tick(0.1f);
    float jerky = role.Owner().Local().x;
    role.Reset();
    role.SetPosition(0);
    role.AddTask(grill);
    for (int i = 0; i < 25; ++i) role.Tick(0.02f);
    // Without this, a role that never moves would pass the comparison below.
    EXPECT_GT(jerky, 50);
    EXPECT_NEAR(role.Owner().Local().x, jerky, 10);
}

TEST_F(RoleComponentTest, MarksCountPendingTaps) {
    MasterComponent& chef = kitchen.Make("Chef").Add<MasterComponent>();
    chef.Owner().Make("Model");
    chef.InitMoveZone(zone, {});
    chef.Reset();
    chef.SetPosition(0);
    chef.AddZonePointOfArea("Grill", 1);
    // The list is empty because Make registers points with `role`, while this test moves `chef`,
    // who got point 1 for the same name above.
    Place& grill = Make("Grill", {});
    for (int i = 0; i < 2; ++i) {
        grill.MarkList.push_back(kitchen.Make("Mark"));
        grill.MarkList.back()->SetActive(false);
    }
    auto lit = [&] { return grill.MarkList[0]->Active() + grill.MarkList[1]->Active(); };
    // The third tap finds both marks lit already; it still has to be counted, as the three visits
    // show.
    for (int taps = 1; taps <= 3; ++taps) {
        chef.AddTask(grill);
        EXPECT_EQ(lit(), std::min(taps, 2));
    }
    for (int i = 0; i < 120; ++i) chef.Tick(1 / 60.0f);
    EXPECT_EQ(grill.visits, 3);
    EXPECT_EQ(lit(), 0);
    // A task that is still pending at a reset must put out its mark and must not lead to a fourth
    // visit.
    chef.AddTask(grill);
    chef.Reset();
    EXPECT_EQ(lit() + grill.MarkCount, 0);
    EXPECT_EQ(grill.visits, 3);
}
