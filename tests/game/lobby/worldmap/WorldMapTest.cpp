// The world map as the player sees it, with a server that also has the bundles of the second restaurant.
#include "engine/core/Device.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Sprite.h"
#include "game/ads/PromotionManager.h"
#include "game/boot/GameMain.h"
#include "game/downloads/FilePathTools.h"
#include "game/downloads/VersionManager.h"
#include "game/economy/CoinModel.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/guide/tutorial/KnownLessons.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/lobby/worldmap/WorldPartController.h"
#include "game/lobby/worldmap/WorldScrollMapController.h"
#include "game/restaurant/ReputationManager.h"
#include "game/restaurant/ReputationModel.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"
#include "game/world/RestaurantModel.h"
#include "game/world/WorldModel.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/guide/GuideHole.h"
#include "tests/game/net/ServerFixture.h"

class WorldMapTest : public ServerFixture {
protected:
    WorldMapTest() { ServeContent(); }

    static StorageCook& Save() { return PlayerSave(); }
    static RestaurantModel& Restaurant(int mapId) { return *ClientMgr::Instance().GetWorldModel()->GetRestaurantModelById(mapId); }
    static void Await(SceneType scene) {
        ServerFixture::Await([scene] { return SceneFsm::Instance().GetCurrSceneType() == scene; });
    }
    static std::string RouteOf(const std::string& bundle) {
        return "GET /android/" + VersionManager::Instance().GetResRootVersion() + "/" + bundle;
    }
    const std::string house = "WorldScrollMap/MapLevel/Content/Map2Part/RenderNode", side = "NewRestaurant/__Panel/Side/",
                      download = side + "DownloadButton";

    // The map may first show something by itself.
    void TapWhenFree(const std::string& path) {
        Until([&] { return CanTap(path); });
        Tap(path);
    }
    // Opens the map for a player who has won 20 levels in the first restaurant, and holds this many keys.
    void StartOnMap(int keys, std::initializer_list<CheckPlace> speaking = {}) {
        Preferences::Instance().SetInt("GDPR", 1);
        Save().RoleData.CreatedTime = 1;
        QuietLobby(speaking);
        Save().MaxLevel = Save().LastLevel = 1020;
        ClientMgr::Instance().GetStorageCookUpgradeData(1).LevelResults.GetOrAdd("1020").Success = true;
        Save().FragmentCount = Save().TotalFragmentCount = keys;
        KnownLessons::MarkFinished();
        GameMain::Start();
        Await(SceneType::Login);
        Device::Instance().network = NetworkKind::Mobile;   // nothing is downloaded by itself
        ClientMgr::Instance().BeforeEnterWorld({});
        Await(SceneType::World);
        Play(0.5f);
    }
};

// After that a guide leads the player back, to the keys for the next restaurant.
TEST_F(WorldMapTest, TheFirstVisitToTheMapCollectsTheIncome) {
    Save().UpgradeData.MapUpgradeData.GetOrAdd("1").UpgradeLevels.Set("21", 3);   // raises the restaurant's reputation
    StartOnMap(10, {CheckPlace::CheckUnlockWorld});
    int before = CoinModel::Instance().CoinNumber();
    for (int said = 0; said < 2; ++said) {           // the guide shows the last kitchen, then the income
        Until([] { return GuideHole().has_value(); });
        Play(0.5f);
        Picture(fmt::format("world-{}.png", said));
        TapAt(*GuideHole());
        Frames();
    }
    EXPECT_GT(CoinModel::Instance().CoinNumber(), before);
    Until([] { return GuideHole().has_value(); });
    Play(0.5f);
    TapAt(*GuideHole());
    Await(SceneType::Game);
}

// The map opens where the player has left it, here at the other end.
TEST_F(WorldMapTest, IncomeThatComesLaterIsExplainedWhereItIs) {
    Save().UpgradeData.MapUpgradeData.GetOrAdd("1").UpgradeLevels.Set("21", 3);
    for (auto seen : {GuideStepEnum::E_UnlockWorld, GuideStepEnum::E_UnlockWorld_1}) WorldGuideManager::Instance().SaveStep(seen);
    StartOnMap(0, {CheckPlace::CheckUnlockWorld});
    Screen::Instance().SetSize(1000, 750);           // a tablet
    Frames();
    WorldController::Instance()->ScrollMapController->JumpTo(1);
    Push(Key::Escape);
    Await(SceneType::Game);
    ReputationManager::Instance().GetModel(1)->EndIdleTime();
    ClientMgr::Instance().BeforeEnterWorld({});
    Until([] { return GuideHole().has_value(); });
    EXPECT_EQ(WorldController::Instance()->ScrollMapController->GetHorizontalPosition(), 0) << "the income would be out of view";
}

TEST_F(WorldMapTest, ARestaurantIsDownloadedUnlockedOnceAndEntered) {
    StartOnMap(10);
    Pictures("map");
    TapWhenFree(house);
    Play(0.5f);
    Pictures("restaurant");

    VersionManager::Instance().StartOfflineMode();   // as after an earlier loading that has failed
    server.Fail(RouteOf("ui/map2.ab"), {.status = 404, .times = Fault::Always});
    Tap(download);
    ServerFixture::Await([this] { return At(side + "Failure").Active(); });
    Pictures("restaurant-failed");
    server.ClearFaults();
    Tap(download);
    Frames();
    EXPECT_FALSE(At(side + "Failure").Active());
    ServerFixture::Await([] { return Restaurant(2).RestauResState == RestaurantResourceState::Downloaded; });
    Pictures("restaurant-here");

    Play(0.3f);                                      // the player looks at the window
    Tap(side + "EnterButton");
    ClientMgr::Instance().UnlockRestaurant(2);
    EXPECT_EQ(KeyModel::Instance().KeyCount(), 0);
    Play(1.2f);
    Picture("opening.png");
    Play(1.5f);
    Pictures("opened");
    TapWhenFree(house);
    Await(SceneType::Game);
    EXPECT_EQ(ClientMgr::Instance().CurrMapId(), 2);
    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), 2001);

    // Back on the map the restaurant is still open, and the back key leads to it.
    ClientMgr::Instance().BeforeEnterWorld({});
    Await(SceneType::World);
    EXPECT_EQ(Restaurant(2).RestauState, RestaurantState::Unlocked);
    Frames(2);
    Until([] { return CheckChainModel::IsLobbyFree() && !CheckChainModel::Instance().checking(); });
    Push(Key::Escape);
    Await(SceneType::Game);
    EXPECT_EQ(ClientMgr::Instance().CurrMapId(), 2);
}

// Otherwise each frame of a window would take as much processor time as the whole map. The house that can be opened moves, too.
TEST_F(WorldMapTest, IsNotRedrawnBehindAWindow) {
    StartOnMap(10);
    TapWhenFree(house);
    Play(2);
    Atlases::Instance().Wait();
    EXPECT_FALSE(IsRedrawn());
    EXPECT_EQ(At(house).PressFactor(), 1) << "the button should spring back";
    UIManager::Instance().CloseWindow("Common/NewRestaurant");
    EXPECT_TRUE(IsRedrawn());
}

// There it would hide the lobby's buttons, and nothing could be tapped any more.
TEST_F(WorldMapTest, ANoticeThatComesWhileItLoadsIsNotBehindIt) {
    StartOnMap(0);
    ClientMgr::Instance().BeforeEnterWorld({});
    Await(SceneType::Loading);
    NoticeController::Open(UIManager::Instance(), {.DescString = "The payment has failed"});
    Await(SceneType::World);
    Play(0.5f);
    EXPECT_TRUE(CanTap("Notice/__Panel/OkButton"));
}

// A level brings the last key, and a guide leads to the new restaurant. An advert for another game must not open over it.
TEST_F(WorldMapTest, ANewRestaurantOpensBetweenTwoLevels) {
    Preferences::Instance().SetInt("GDPR", 1);
    Save().RoleData.CreatedTime = 1;
    Save().PlayCG = true;
    QuietLobby({CheckPlace::CheckUnlockMap, CheckPlace::CheckUnlockWorld, CheckPlace::CheckPromotion});
    PublishSeason(folder, "configs/crossPromo", {{"1024", "1001"}});
    std::filesystem::copy("server/seasons/pictures", folder + "/seasons/pictures");
    Save().MaxLevel = Save().LastLevel = 1010;
    ClientMgr::Instance().GetStorageCookUpgradeData(1).LevelResults.GetOrAdd("1010").Success = true;
    Save().FragmentCount = Save().TotalFragmentCount = 10;
    GameMain::Start();
    Await(SceneType::Login);
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1011});
    Await(SceneType::Game);
    auto follow = [this](const char* picture) {
        Until([] { return GuideHole().has_value(); });
        Play(0.5f);
        Pictures(picture);
        TapAt(*GuideHole());
    };
    Until([] { return GuideHole().has_value(); });
    ServerFixture::Await([] { return PromotionManager::Instance().IsHavePromotionCanPop(false); });
    follow("restaurant-between");
    Await(SceneType::World);
    EXPECT_EQ(Restaurant(2).RestauState, RestaurantState::Unlocked);
    EXPECT_EQ(KeyModel::Instance().KeyCount(), 0);
    Until(SceneWipe::IsOpen);
    Play(0.2f);
    Picture("opening-between.png");
    Play(2.5f);
    EXPECT_TRUE(GuideHole()) << "the door has long been open";
    follow("opened-between");
    Await(SceneType::Game);
    EXPECT_EQ(ClientMgr::Instance().CurrMapId(), 2);
}

// The server's version file was only half published. The player goes on without the restaurant, and tries again later.
TEST_F(WorldMapTest, AFailedDownloadIsTriedAgain) {
    StartOnMap(10);
    ClientMgr::Instance().UnlockRestaurant(2);
    VersionInfo spoilt = VersionInfo::Read(Files::Read(folder + "/served/android/" + VersionManager::RemoteVersionFileName()).value()).value();
    for (auto& [group, item] : spoilt.ResGroups)
        for (auto& [name, bundle] : item.AssetBundles) bundle.Md5 = bundle.HashString = "no digest";
    std::string text = spoilt.Write();
    server.Fail("GET /android/" + VersionManager::RemoteVersionFileName(),
                {.instead = fmt::format("HTTP/1.1 200 OK\r\nContent-Length: {}\r\n\r\n{}", text.size(), text)});
    TapWhenFree(house);
    ServerFixture::Await([this] { return CanTap("Notice/__Panel/CancelButton"); });
    Tap("Notice/__Panel/CancelButton");
    Await(SceneType::World);
    Play(12);                                        // until the game checks the network again
    TapWhenFree(house);
    ServerFixture::Await([this] { return SceneFsm::Instance().GetCurrSceneType() == SceneType::Game || CanTap("Notice/__Panel/CancelButton"); });
    EXPECT_EQ(SceneFsm::Instance().GetCurrSceneType(), SceneType::Game);
}

// A restaurant is data, so one test for a further one is enough.
TEST_F(WorldMapTest, TheThirdRestaurantOpensLikeTheSecond) {
    for (int open : {2, 1}) Save().UpgradeData.MapUnlockOrder.Insert(0, open);
    StartOnMap(10);
    const std::string next = "WorldScrollMap/MapLevel/Content/Map3Part/RenderNode";
    TapWhenFree(next);
    Play(0.5f);
    Pictures("restaurant3");
    Tap(download);
    ServerFixture::Await([] { return Restaurant(3).RestauResState == RestaurantResourceState::Downloaded; });
    Play(0.3f);
    Tap(side + "EnterButton");
    EXPECT_EQ(KeyModel::Instance().KeyCount(), 0);
    Play(2.7f);
    Picture("opened3.png");
    TapWhenFree(next);
    Await(SceneType::Game);
    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), 3001);
    Play(1);
    Pictures("lobby3");
}

TEST_F(WorldMapTest, TheBusLeavesInViewForTheNextWorld) {
    for (int open : {3, 2, 1}) Save().UpgradeData.MapUnlockOrder.Insert(0, open);
    StartOnMap(10);
    WorldController::Instance()->LastPart()->OnBtnNextWorld();
    Until([] { return GuideHole().has_value(); });
    Play(0.5f);
    TapAt(*GuideHole());
    Play(0.3f);
    Picture("bus.png");
    EXPECT_EQ(At("UINewWorld").GetOrAdd<CanvasGroup>().Alpha, 0) << "the window covers the bus";
    EXPECT_EQ(KeyModel::Instance().KeyCount(), 0);
}

// The download ends when the player leaves the map, in whatever way. The next time, the window offers it again.
TEST_F(WorldMapTest, AnInterruptedDownloadContinues) {
    StartOnMap(10);
    server.Fail(RouteOf("spriteatlas/map2gameatlas.ab"), {.held = true, .times = Fault::Always});
    TapWhenFree(house);
    Play(0.5f);
    Tap(download);
    ServerFixture::Await([] { return FilePathTools::IsFileExists("ui/map2.ab"); });
    EXPECT_EQ(Restaurant(2).RestauResState, RestaurantResourceState::Downloading);
    Picture("downloading.png");
    Tap("NewRestaurant/__Panel/CloseButton");
    Play(0.5f);
    TapWhenFree(house);
    Play(0.5f);
    EXPECT_TRUE(At(side + "DownloadGroup").Active()) << "the download should go on behind a closed window";
    Tap("NewRestaurant/__Panel/CloseButton");
    Play(0.5f);
    TapWhenFree("MainUI/LeftBottomUI/ResidentGroup/ReturnButton");
    Await(SceneType::Game);
    server.ClearFaults();

    ClientMgr::Instance().BeforeEnterWorld({});
    Await(SceneType::World);
    Play(0.5f);
    server.TakeRoutes();
    TapWhenFree(house);
    Play(0.5f);
    Tap(download);
    ServerFixture::Await([] { return Restaurant(2).RestauResState == RestaurantResourceState::Downloaded; });
    EXPECT_THAT(server.TakeRoutes(), testing::Not(testing::Contains(RouteOf("ui/map2.ab")))) << "this file is here already";
    EXPECT_TRUE(At(side + "EnterButton").Active());
}

TEST_F(WorldMapTest, WithTooFewKeysARestaurantStaysLocked) {
    StartOnMap(9);
    Restaurant(2).DownloadRes();
    ServerFixture::Await([] { return Restaurant(2).RestauResState == RestaurantResourceState::Downloaded; });
    TapWhenFree(house);
    Play(0.5f);
    Pictures("locked");
    EXPECT_TRUE(At(side + "LockButton").Active());
    EXPECT_FALSE(ClientMgr::Instance().UnlockRestaurant(2));
    EXPECT_EQ(KeyModel::Instance().KeyCount(), 9);
}
