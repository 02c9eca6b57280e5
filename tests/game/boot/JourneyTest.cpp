// Plays the whole game from its first start: without a server and with one, on a full disk, and with a save from another device.
#include "engine/core/Device.h"
#include "game/downloads/VersionManager.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageManager.h"
#include "game/world/KeyModel.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/boot/PlayerFixture.h"

class JourneyTest : public PlayerFixture {
protected:
    JourneyTest() { WorldGuideManager::Instance().StopAllGuide(); }   // no guides

    // As often as it takes; without energy this waits.
    void Win(int levelId) {
        for (int tries = 1; ClientMgr::Instance().GetHighestWonLevel(levelId / 1000) < levelId; ++tries) {
            ASSERT_LE(tries, 12) << "level " << levelId;
            if (EnergyModel::Instance().EnergyNumber() < 2) SetTime(Clock::Instance().UtcNow() + 3'600'000);
            GoOnUntil([] { return Level(); });
            ASSERT_TRUE(Level());
            ASSERT_EQ(Level()->LevelId, levelId);
            Cook();
        }
    }
    // With all keys for the second restaurant the lobby has a button to the map.
    void GoToMap() {
        GoOnUntil([this] { return CanTap(worldButton); });
        Tap(worldButton);
        Device::Instance().network = NetworkKind::Mobile;   // no automatic downloads
        GoOnUntil([this] { return CanTap(restaurantButton); });
        Tap(restaurantButton);
        Play(0.5f);
    }

    const std::string worldButton = "MainUI/LeftBottomUI/ResidentGroup/WorldButton",
                      restaurantButton = "WorldScrollMap/MapLevel/Content/Map2Part/RenderNode", sidePanel = "NewRestaurant/__Panel/Side/";
};

TEST_F(JourneyTest, FromTheFirstStartToTheSecondRestaurant) {
    GameMain::Start();
    Win(1001);
    GoOnUntil([] { return Level(); });
    int diamonds = DiamondModel::Instance().DiamondNumber();
    Level()->LevelResult->CurrentScore = Level()->LevelResult->NeedScore - 1;
    Cook(false);                                     // one guest short
    const std::string anotherChance = "ReviveUI/__Panel/ButtonGroup/DiamondPurchaseButton";
    GoOnUntil([&] { return CanTapInWindow(anotherChance); });
    Play(0.6f);                                      // the window ignores taps at first
    Tap(anotherChance);
    GoOnUntil([] { return Level(); });
    EXPECT_LT(DiamondModel::Instance().DiamondNumber(), diamonds);
    for (int levelId = 1002; levelId <= 1010 && !HasFailure(); ++levelId) Win(levelId);

    GoToMap();
    EXPECT_EQ(KeyModel::Instance().KeyCount(), 10);
    Tap(sidePanel + "DownloadButton");
    Await([this] { return CanTap(sidePanel + "EnterButton"); });
    Play(0.3f);                                      // it replaces DownloadButton
    Tap(sidePanel + "EnterButton");
    EXPECT_EQ(KeyModel::Instance().KeyCount(), 0);
    GoOnUntil([this] { return CanTap(restaurantButton); });
    Tap(restaurantButton);
    Win(2001);

    GoOnUntil([] { return Level(); });
    auto owned = [] {
        return std::array{KeyModel::Instance().KeyCount(), CoinModel::Instance().CoinNumber(), DiamondModel::Instance().DiamondNumber(),
                          EnergyModel::Instance().EnergyNumber(), ClientMgr::Instance().GetCurrLevelIdInCurMap()};
    };
    SetTime(Clock::Instance().UtcNow());             // the server's clock stood still during the levels
    auto before = owned();
    EXPECT_EQ(before.back(), 2002);
    Restart();                                       // in the middle of a level
    GameMain::Start();
    GoOnUntil([this] { return CanTap("MainUI/RightBottomUI/StartButton"); });
    EXPECT_EQ(owned(), before);
}

// The map says that the restaurant can't be downloaded, and lets the player try again.
TEST_F(JourneyTest, WithoutAServerItLeadsToTheMap) {
    AllowLog(testing::_);                            // requests fail
    ConfigurationController::Instance().UseServer("http://127.0.0.1:1", "test");
    GameMain::Start();
    for (int levelId = 1001; levelId <= 1010 && !HasFailure(); ++levelId) Win(levelId);
    GoToMap();
    for (int attempt = 0; attempt < 2; ++attempt) {
        Tap(sidePanel + "DownloadButton");
        Await([this] { return At(sidePanel + "Failure").Active(); });
        EXPECT_TRUE(CanTap(sidePanel + "DownloadButton"));
    }
    EXPECT_EQ(KeyModel::Instance().KeyCount(), 10) << "paid for a missing restaurant";
}

// Otherwise new content would wait for the next loading, and restaurants to download couldn't be entered.
TEST_F(JourneyTest, WithAServerTheFirstLoadingIsOnline) {
    GameMain::Start();
    Frames(3);
    EXPECT_FALSE(VersionManager::Instance().OfflineMode);
}

// The game runs with its built-in content, and a notice says that the disk is full.
TEST_F(JourneyTest, AFullDiskDoesNotPreventTheFirstStart) {
    AllowLog(testing::_);
    Files::SetWatcher([](std::string_view change, const std::string&) { return change == "write" ? ENOSPC : 0; });
    GameMain::Start();
    Await([this] { return CanTap("PrivacyPolicy/__Panel/AgreeButton"); });
    Tap("PrivacyPolicy/__Panel/AgreeButton");
    Await([] { return SceneFsm::Instance().GetCurrSceneType() == SceneType::Login; });
    Play(0.5f);
    Pictures("full-disk");
    EXPECT_TRUE(CanTap("Notice/__Panel/OkButton"));
    GoOnUntil([] { return Level(); });
    Files::SetWatcher({});
}

// Both devices have played on. The title waits for the player's choice and must not cover it.
TEST_F(JourneyTest, ConflictingSavesAreOfferedAtTheTitle) {
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    Save().MaxLevel = 1008;
    std::string other = StorageManager::Instance().ToJson();
    Await([this] { return server.FindProfile(1).has_value(); });
    Save().MaxLevel = 1003;                          // not uploaded yet
    server.SetProfile(1, {.version = StorageManager::Instance().LocalVersion + 50, .json = other});
    AccountManager::Instance().OnRefreshTokenExpire();
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    Await([this] { return CanTap("Login/PlayButton"); });
    Tap("Login/PlayButton");
    const std::string keep = "ChooseProgress/__Panel/Saves/Server/KeepButton";
    Await([&] { return CanTap(keep); });
    Play(0.6f);
    Tap(keep);
    GoOnUntil([] { return Level(); });
    EXPECT_EQ(Save().MaxLevel, 1008);
}

// The game ends during the delivery.
TEST_F(JourneyTest, AnOrderedUpgradeIsDeliveredTheNextDayAndUploaded) {
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    QuietLobby();
    ClientMgr::Instance().DebugFinishLevel(1010);
    Cook();
    const std::string lobby = "MainUI/RightBottomUI/", buy = "NewUpGradeUI/__Panel/RightDetailGroup/BottomGroup/PurchaseButton";
    GoOnUntil([&] { return CanTap(lobby + "UpgradeButton"); });
    Play(3);                                         // the lobby comes to rest
    CoinModel::Instance().SetCoin(400);
    Tap(lobby + "UpgradeButton");
    Play(0.6f);
    Tap(buy);
    Play(1.5f);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 0);
    auto grills = [] { return ClientMgr::Instance().GetStorageCookUpgradeData(1).UpgradeLevels.Get("21"); };
    EXPECT_EQ(grills(), 0);
    auto& ordered = ClientMgr::Instance().GetStorageCookUpgradeData(1).UpgradingId;
    ordered.Set("21", ordered.Get("21") - 86'400'000);
    StorageManager::Instance().SaveToLocal();
    Restart();

    QuietLobby();
    GameMain::Start();
    const std::string unpack = "DeliverUI/__Panel/OKButton";
    GoOnUntil([&] { return CanTap(unpack) || CanTap(lobby + "StartButton"); });
    for (int second = 0; second < 30 && !CanTap(unpack); ++second, Play(1))
        if (!CanTap(lobby + "StartButton")) GoOn();      // closes other windows of the lobby
    Tap(unpack);
    EXPECT_EQ(grills(), 1);
    GoOnUntil([] { return Level(); });
    EXPECT_EQ(Level()->AreaLevels[11], 1);
    Picture("better-grill.png");
    StorageManager::Instance().SyncForceRemote = true;
    Frames(2);
    Await([this] {
        auto profile = server.FindProfile(1);
        return profile && profile->json.find("\"21\":1,") != std::string::npos;
    });
}
