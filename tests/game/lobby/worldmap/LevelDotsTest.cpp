// The dots of levels, on a restaurant's part of the map that has places for them.
#include "engine/data/Assets.h"
#include "engine/ui/Template.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/lobby/worldmap/Fragment1Controller.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/lobby/worldmap/WorldPartController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/WorldModel.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/boot/BootFixture.h"
#include "tests/game/guide/GuideHole.h"

struct LevelDotsTest : BootFixture {
    // Opens the map for a player who has won the first levels and opened their round.
    void ShowMap(int won) {
        for (int level = 1001; level <= 1000 + won; ++level)
            ClientMgr::Instance().GetStorageCookUpgradeData(1).LevelResults.GetOrAdd(std::to_string(level)).Success = true;
        Save().MaxLevel = 1000 + won;
        Save().MaxUnlockRoundId = won > 0;
        QuietLobby();
        Start();
        Await(SceneType::Login);
        std::string part(Assets::Instance().Find("UI/World1/Map1Part", AssetKind::Template)->First()), places = "<node name='Levels'>";
        for (int i = 0; i < 12; ++i) places += fmt::format("<node at='{} {}'/>", i % 4 * 84 - 70, i / 4 * 84 - 130);
        Templates::Instance().Add("UI/World1/Map1Part", part.insert(part.rfind("</"), places + "</node>"));
        ClientMgr::Instance().BeforeEnterWorld({});
        Await(SceneType::World);
        Play(1);
    }
    static Node& Levels() { return *WorldController::Instance()->Part(1)->Owner().Find("Levels"); }
    static Node& Dot(int level) { return *Levels().Child(level - 1)->Child(0); }
    static bool IsOpen(const char* window) { return UIManager::Instance().GetUIWindow(window) != nullptr; }
};

TEST_F(LevelDotsTest, DotsShowThePlayersProgress) {
    ShowMap(8);
    Pictures("dots");
    EXPECT_EQ(ClientMgr::Instance().GetWorldModel()->GetRecommendedNextLevel(), 1009);
    Tap(Dot(10));                                    // locked
    EXPECT_FALSE(IsOpen("Common/StartUI"));
    Tap(Dot(1));
    Play(0.5f);
    EXPECT_TRUE(IsOpen("Common/FindJob")) << "the level has all its stars";
    Tap("FindJob/__Panel/FindButton");               // leads to the next one
    Until([] { return IsOpen("Common/StartUI"); });
    Play(0.5f);
    EXPECT_TRUE(At("StartUI").FindBelow("Boost2")->FindBelow("RecommendGroup")->Active()) << "instant cooking helps to earn hearts";
}

TEST_F(LevelDotsTest, ALockedRoundShowsAKeyBox) {
    ShowMap(0);
    EXPECT_FALSE(Dot(1).Active());
    Until([] { return GuideHole().has_value(); });   // a guide explains the box
    Play(0.5f);
    Picture("keybox.png");
    TapAt(*GuideHole());
    Play(3);
    EXPECT_EQ(ClientMgr::Instance().MaxRoundId(), 1) << "the first round is free";
    EXPECT_TRUE(Dot(1).Active());
}

TEST_F(LevelDotsTest, ALevelsStartWindowLeadsIntoItsRestaurant) {
    WorldGuideManager::Instance().StopAllGuide();
    ShowMap(4);
    auto tap = [&](const char* button) {
        Tap(Dot(5));
        Play(0.5f);
        Tap(fmt::format("StartUI/__Panel/Body/ButtonGroup/{}", button));
    };
    tap("UpgradeButton");
    Await([] { return IsOpen("Common/NewUpGradeUI"); });
    ClientMgr::Instance().BeforeEnterWorld({});
    Await(SceneType::World);
    Play(1);
    tap("StartButton");
    Await([] { return IsOpen("Common/PlotDialogue"); });   // the story before this level
}

TEST_F(LevelDotsTest, AfterTheLastDotTheGameGoesOnInTheRestaurant) {
    ShowMap(12);
    ClientMgr::Instance().SetCurrMapId(ClientMgr::MAP_99_ID);   // the player comes from the holiday kitchen
    Tap(Dot(1));
    Play(0.5f);
    Tap("FindJob/__Panel/FindButton");
    Play(1);                                         // the map scrolls there first
    Await(SceneType::Game);
    ClientMgr::Instance().BeforeEnterWorld({.IsOtherEnter = true});
    Await(SceneType::World);
    int next = 0;                                    // as when returning from an event
    ClientMgr::Instance().EnterCurGameScene([&next](LevelCollection& level) { next = level.LevelId; });
    Await([&next] { return next != 0; });
    EXPECT_EQ(next, 1013);
}

TEST_F(LevelDotsTest, AReofferedLevelIsReplacedOnceItIsWon) {
    ShowMap(10);
    auto& offered = Save().ReunlockLevelIds;
    offered.Add("1005");
    ClientMgr::Instance().GetWorldModel()->UpdateFromStorage();
    ClientMgr::Instance().FinishLevel(1005);
    ASSERT_EQ(offered.Size(), 1u);
    EXPECT_NE(offered[0], "1005");
}

TEST_F(LevelDotsTest, MissingKeysLeadToTheNextKey) {
    ShowMap(4);
    Fragment1Controller::Open({ClientMgr::Instance().GetWorldModel()->Levels.front(), 10});
    Play(0.5f);
    Pictures("keys");
    Tap("Fragment1/__Panel/FindButton");
    Until([] { return IsOpen("Common/StartUI"); });
    Play(0.5f);
    EXPECT_TRUE(At("StartUI").FindBelow("Key")->Active());
}
