/*
 * Checks that figures and head icons made from a written RoleData arrive through callbacks over
 * later frames, one independent of another, and that a chef made from a template can copy the main
 * role's clothes. The fixture loads the doll tables before it writes `anna`, the text most
 * requests use. Requests are queued first and Frames() then lets them finish, so results are
 * checked after it.
 */
#include "game/character/role/RoleManager.h"

#include "engine/draw/Screen.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Template.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "tests/game/content/ContentFixture.h"

struct RoleManagerTest : ContentFixture {
    RoleManagerTest() {
        DollConfigManager::InitConfig();
        anna = RoleData::New(Gender::Female).Write();
    }
    static RoleManager& Roles() { return RoleManager::Instance(); }

    Node& guild = FromXml("<canvas name='Guild'/>");
    std::string anna;
};

TEST_F(RoleManagerTest, EveryFriendGetsTheirOwnFigure) {
    AllowLog(testing::HasSubstr("Not a character"));
    std::vector<Ref<Node>> made;
    auto take = [&](Node* figure) {
        guild.AddChild(*figure);
        made.emplace_back(figure);
    };
    Roles().CreateTempRoleAsync(anna, take);
    Roles().CreateTempRoleAsync(anna, take);                      // looks the same
    Roles().CreateTempRoleAsync("{\"gender\":\"?\"", take);       // unreadable, but there is a figure all the same
    Ref<Node> left;
    // Nothing adopts this figure, so the Ref set here has to be empty again by the end.
    Roles().CreateTempRoleAsync(anna, [&](Node* figure) { left = figure; });   // left without a parent, as when the list has closed
    EXPECT_TRUE(made.empty()) << "one in each frame";
    Frames(5);
    ASSERT_EQ(made.size(), 3u);
    // Figures 0 and 1 come from the same text. Destroying one must leave the other's body intact,
    // which the heights show.
    made[0]->Destroy();
    for (int i : {1, 2}) EXPECT_GT(made[static_cast<size_t>(i)]->Get<Figure>()->Bounds().high.y, 330);
    EXPECT_FALSE(left);
}

TEST_F(RoleManagerTest, AFailedTaskDoesNotStopTheOthers) {
    ExpectLog(testing::HasSubstr("a row is gone"));
    // Queued before the icon, so the exception has to be logged and the queue has to go on.
    Roles().CreateTempRoleAsync(anna, [](Node*) { throw std::runtime_error("a row is gone"); });
    SpriteRef head;
    Roles().GetTempIconAsync(anna, [&](SpriteRef icon) { head = icon; });
    Frames(3);
    EXPECT_TRUE(head);
}

TEST_F(RoleManagerTest, EqualHeadsAreDrawnOnce) {
    std::vector<SpriteRef> heads;
    RoleData other = RoleData::New(Gender::Female);
    // A player id doesn't change the looks, so this head must be the very sprite made for `anna`;
    // part 2643 needs another one.
    other.playerId = "7";
    RoleData hat = other;
    hat.SetPart(2643);
    for (const std::string& dress : {anna, other.Write(), hat.Write()})
        Roles().GetTempIconAsync(dress, [&](SpriteRef icon) { heads.push_back(icon); });
    Frames(4);
    ASSERT_EQ(heads.size(), 3u);
    EXPECT_EQ(heads[0], heads[1]);
    EXPECT_NE(heads[0], heads[2]);
    EXPECT_EQ(heads[2]->size, (Vec2{128, 128}));
}

TEST_F(RoleManagerTest, TheChefBesideAWindowLooksLikeThePlayer) {
    // Makes a new window on each call, because the flag has to be set before its chef is created.
    auto chef = [this](bool loaded) {
        SceneFsm::Instance().ClientInited = loaded;
        Figure& figure = *Templates::Instance().Make("UI/Common/Window", &guild)->Find("Host")->Get<Figure>();
        figure.Owner().SetActive(true);
        figure.ClearAll();
        return figure.Bounds().high.y;
    };
    RoleData hat = RoleData::New(Gender::Female);
    hat.SetPart(2643);
    PlayerSave().RoleData.CreatedTime = 1;
    PlayerSave().RoleData.Gender = 2;
    Roles().mainRole()->Wear(hat);
    Figure& player = *Roles().mainRole()->Figure()->Get<Figure>();
    player.ClearAll();
    EXPECT_NE(chef(false), player.Bounds().high.y) << "the tables of clothes may not be loaded yet";
    EXPECT_EQ(chef(true), player.Bounds().high.y);
}
