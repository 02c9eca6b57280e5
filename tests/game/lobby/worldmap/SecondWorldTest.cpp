// The journey from the last restaurant of the first world into the second one, whose files are on the server, and back.
#include "engine/data/Preferences.h"
#include "engine/ui/Template.h"
#include "game/boot/GameMain.h"
#include "game/config/Text.h"
#include "game/economy/CoinModel.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/tutorial/KnownLessons.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/guide/GuideHole.h"
#include "tests/game/net/ServerFixture.h"

class SecondWorldTest : public ServerFixture {
protected:
    SecondWorldTest() { ServeContent(); }

    // The bus leaves first, which takes game time; loading takes none.
    void Await(SceneType scene, int worldId) {
        Play(1.5f);
        ServerFixture::Await([=] { return SceneFsm::Instance().GetCurrSceneType() == scene && ClientMgr::Instance().CurrWorldId() == worldId; });
    }
    void FollowGuide(const char* picture) {
        Until([] { return GuideHole().has_value(); });
        Play(0.6f);
        Pictures(picture);
        TapAt(*GuideHole());
    }
    // The map may first show something by itself.
    void TapWhenFree(const std::string& path) {
        Until([&] { return CanTap(path) && CheckChainModel::IsLobbyFree() && !CheckChainModel::Instance().checking(); });
        Tap(path);
    }
    void Start() {
        Preferences::Instance().SetInt("GDPR", 1);
        QuietLobby({CheckPlace::CheckNewWorld});
        GameMain::Start();
        ServerFixture::Await([] { return SceneFsm::Instance().GetCurrSceneType() == SceneType::Login; });
    }
};

TEST_F(SecondWorldTest, KeysPayForTheBusAndEachWorldHasItsOwnCoins) {
    StorageCook& save = PlayerSave();
    save.RoleData.CreatedTime = 1;
    save.PlayCG = true;
    save.MaxLevel = save.LastLevel = 1010;           // the player starts in the first kitchen; the others are on the server
    for (int map : {1, 2, 3}) {
        save.UpgradeData.MapUnlockOrder.Add(map);
        ClientMgr::Instance().GetStorageCookUpgradeData(map).LevelResults.GetOrAdd(std::to_string(map * 1000 + 10)).Success = true;
    }
    save.FragmentCount = save.TotalFragmentCount = 10;
    KnownLessons::MarkFinished();
    Start();
    const ClientMgr& client = ClientMgr::Instance();
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1011});
    Await(SceneType::Game, 1);
    int coins = CoinModel::Instance().CoinNumber();
    FollowGuide("keys");
    Await(SceneType::World, 1);
    FollowGuide("bus");
    FollowGuide("newworld");
    Await(SceneType::World, 2);
    EXPECT_EQ(KeyModel::Instance().KeyCount(), 0);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 0);
    Play(1);
    Pictures("map-valley");
    Node& tiles = At("MainUI/RightUI/ScrollView");
    for (int i = 0; i < 6; ++i) Templates::Instance().Make("UI/Common/TileButton", tiles.Find("Content"))->SetName("Tile");
    Frames(3);
    const Node& worlds = At("WorldScrollMap/WorldsButton");
    EXPECT_GE(tiles.ToWorld()(tiles.Rect().low).y, worlds.ToWorld()(worlds.Rect().high).y) << "a tile would cover the button";
    for (Node* tile = tiles.Find("Content/Tile"); tile; tile = tiles.Find("Content/Tile")) tile->Destroy();
    TapWhenFree("WorldScrollMap/MapLevel/Content/Map4Part/RenderNode");
    Await(SceneType::Game, 2);
    EXPECT_EQ(client.GetCurrLevelIdInCurMap(), 4001);
    EXPECT_THAT(Text("goal_coin"), testing::StartsWith(Text("item_coin_2")));
    CoinModel::Instance().SetCoin(7);
    Play(1);
    Pictures("lobby4");

    TapWhenFree("MainUI/LeftBottomUI/ResidentGroup/WorldButton");
    Await(SceneType::World, 2);
    TapWhenFree("WorldScrollMap/MapLevel/Content/Map4Part/BackButton");
    Await(SceneType::World, 1);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), coins);
    EXPECT_THAT(Text("goal_coin"), testing::StartsWith(Text("item_coin")));
    TapWhenFree("WorldScrollMap/MapLevel/Content/Map3Part/NextButton");   // the map is scrolled to the end, where the player has arrived
    Await(SceneType::World, 2);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 7);
    Until([this] { return CanTap("WorldScrollMap/MapLevel"); });
    Drag(At("WorldScrollMap/MapLevel"), {-900, 0});
    Play(2);                                         // a press on the racing map would only stop it
    TapWhenFree("WorldScrollMap/MapLevel/Content/Map6Part/RenderNode");   // this restaurant is still being built
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
}
