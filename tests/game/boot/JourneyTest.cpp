// The game with a server that also has the bundles of the second restaurant, all over real connections.
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "game/boot/ClientMgr.h"
#include "game/boot/GameMain.h"
#include "game/boot/SceneFsm.h"
#include "game/net/FilePathTools.h"
#include "game/net/VersionManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/net/ServerFixture.h"

#include <filesystem>

class JourneyTest : public ServerFixture {
protected:
    JourneyTest() { std::filesystem::create_directory_symlink(Files::ContentFolder() + "/server", folder + "/served"); }

    static StorageCook& Save() { return StorageManager::Instance().GetStorage<StorageCook>(); }
    static void AwaitScene(SceneType scene) {
        Await([scene] { return SceneFsm::Instance().GetCurrSceneType() == scene; });
    }
    static void Start() {
        Preferences::Instance().SetInt("GDPR", 1);
        GameMain::Start();
    }
};

TEST_F(JourneyTest, ANewPlayerComesToTheSecondRestaurantAndFindsHisProgressAgain) {
    Start();
    AwaitScene(SceneType::Game);   // without a character he need not tap
    EXPECT_TRUE(AccountManager::Instance().HasLogin());
    uint64_t player = StorageManager::Instance().GetStorage<StorageCommon>().PlayerId;
    EXPECT_NE(player, 0u);

    EXPECT_FALSE(FilePathTools::IsFileExists("ui/map2.ab"));
    VersionManager::Instance().EndProtect();   // the first run would wait until the server is asked
    server.Fail("GET /android/v1_0_0/ui/map2.ab", {.cut = 100, .times = 2});   // it goes on where the connection has ended
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 2001});
    AwaitScene(SceneType::Loading);
    AwaitScene(SceneType::Game);
    EXPECT_TRUE(FilePathTools::IsFileExists("ui/map2.ab"));

    Restart();
    Start();
    AwaitScene(SceneType::Game);
    EXPECT_EQ(StorageManager::Instance().GetStorage<StorageCommon>().PlayerId.Get(), player);
}
