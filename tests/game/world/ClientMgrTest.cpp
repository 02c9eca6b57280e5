#include "game/world/ClientMgr.h"

#include "engine/core/Clock.h"
#include "game/config/GameConfigManager.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/ServerClock.h"
#include "game/save/StorageCook.h"
#include "game/world/LevelUtils.h"
#include "tests/game/config/ConfigFixture.h"
#include "tests/game/config/GameTables.h"

// Two worlds with two and one restaurants.
class ClientMgrTest : public ConfigFixture {
protected:
    ClientMgrTest() {
        packed["Configs/CommonConfig/game"] = GameText(
            {{"global", R"([{"EnergyRefillTime":600,"Map99CD":60,"Map99NewMapUnlock":3}])"},
             {"mapconfig", R"([{"Id":1,"WorldId":1,"LevelCount":10},{"Id":2,"WorldId":1,"LevelCount":20},{"Id":3,"WorldId":2,"LevelCount":5},{"Id":4,"WorldId":2},{"Id":99,"WorldId":99}])"},
             {"rounds", R"([{"Id":1,"LevelRegion":"[1001,1010]","MapId":1,"WorldId":1},{"Id":2,"LevelRegion":"[2001,2020]","MapId":2,"WorldId":1}])"}});
        packed["Configs/WorldConfig/world"] =
            R"({"worlds":[{"WorldId":1},{"WorldId":2},{"WorldId":99}],"world1":[{"MapId":1},{"MapId":2}],"world2":[{"MapId":3}],"world99":[{"MapId":99}]})";
        packed["Configs/CommonConfig/blacklistword"] = "x";
        for (int map : {1, 2, 3}) {
            std::string level = fmt::format(R"({{"LevelId":{0}001,"MapId":"{0}"}})", map);
            packed[fmt::format("Configs/Map{}Config/mapconfigs", map)] = R"({"level":[)" + level + R"(],"timeline":[{}]})";
        }
        GameConfigManager::InitConfigs();
        WorldConfigManager::InitConfigs();
        client.Init();
    }

    ClientMgr& client = ClientMgr::Instance();
    StorageCook& save = PlayerSave();
};

TEST_F(ClientMgrTest, ANewPlayerBeginsWithTheFirstLevel) {
    EXPECT_EQ(client.LastFightLevelId(), 1001);
    EXPECT_EQ(client.GetCurrLevelIdInCurMap(), 1001);
    EXPECT_EQ(client.WorldIdMax(), 1);
    EXPECT_TRUE(client.IsUnlock(1));
    EXPECT_FALSE(client.IsUnlock(2));
    EXPECT_EQ(client.GetCurWorldMaxUnlockMap(1), 1);
    EXPECT_EQ(client.GetCurWorldMaxUnlockMap(7), -1);
}

TEST_F(ClientMgrTest, EachWonLevelOpensTheNextOne) {
    client.FinishLevel(1001);
    client.FinishLevel(1004);
    client.FinishLevel(1002);   // again
    client.GetStorageCookUpgradeData(1).LevelResults.GetOrAdd("99999999").Success = true;   // as in a damaged save
    EXPECT_EQ(client.GetCurrLevelIdByMapId(1), 1005);
    EXPECT_EQ(client.MaxLevel(), 1004);
    EXPECT_TRUE(CommonUtils::IsLevelUnlocked(1005));
    EXPECT_FALSE(CommonUtils::IsLevelUnlocked(1006));

    client.IsMap99 = true;
    client.FinishLevel(199003);
    client.SetLastFightLevelId(199003);
    EXPECT_EQ(client.MaxLevel(), 1004);
    EXPECT_EQ(client.GetCurrLevelIdByMapId(99), 199004);
    EXPECT_EQ(client.LastFightLevelId(), 1001) << "the player must not return to map 99";
}

TEST_F(ClientMgrTest, LeavingMap99ReturnsToThePreviousRestaurant) {
    for (int map : {2, 99, 99}) client.SetCurrMapId(map);
    EXPECT_EQ(client.HomeMapId(), 2);
    ExpectLog(testing::HasSubstr("There is no world 99"));
    client.EnterWorld(99);
    EXPECT_EQ(client.CurrWorldId(), 1) << "world 99 has no coins of its own";
    client.SetCurrMapId(1);
    EXPECT_EQ(client.HomeMapId(), 1);
}

// The player only looked at the other world.
TEST_F(ClientMgrTest, LookingAtAnotherWorldDoesNotMoveThePlayer) {
    client.SetCurrMapId(2);
    client.EnterWorld(2);
    client.EnterCurGameScene();
    EXPECT_EQ(client.CurrWorldId(), 1);
}

TEST_F(ClientMgrTest, Map99MovesToAnotherKitchenWhenItsTimeIsOver) {
    ExpectLog(testing::HasSubstr("ConfigurationController: is missing"));   // without it there is no server to tell the time
    save.UpgradeData.MapUnlockOrder.Add(1);
    save.UpgradeData.MapUnlockOrder.Add(2);
    Clock::Instance().SetUtc(1'700'000'000'000);
    client.TryRefreshMap99(2);
    EXPECT_EQ(save.Map99ConfigId, 1) << "not far enough in restaurant 2";
    EXPECT_EQ(client.GetCurrLevelIdByMapId(99), 199001);
    CommonUtils::LevelPassed(199010);
    EXPECT_TRUE(client.IsFinishMap99());

    CommonUtils::LevelPassed(2002);
    Clock::Instance().SetUtc(1'700'003'600'000);
    client.TryRefreshMap99(2);
    EXPECT_TRUE(client.IsFinishMap99()) << "its last second isn't over yet";
    Clock::Instance().SetUtc(1'700'003'601'000);
    client.TryRefreshMap99(2);
    EXPECT_EQ(client.GetCurrLevelIdByMapId(99), 299001);
}

TEST_F(ClientMgrTest, AMap99WeekThatBeganInTheFutureStillEnds) {
    ExpectLog(testing::HasSubstr("ConfigurationController: is missing"));
    ServerClock::Instance().SetServerTime(1'700'000'000'000);
    save.Map99BeginTime = 1'730'000'000;
    EXPECT_EQ(client.GetMap99CD(), 3600);
    ServerClock::Instance().SetServerTime(1'700'003'601'000);
    EXPECT_TRUE(client.IsMap99Over());
}

TEST_F(ClientMgrTest, AnUnknownMap99KitchenIsReplaced) {
    ExpectLog(testing::HasSubstr("ConfigurationController: is missing"));
    ServerClock::Instance().SetServerTime(1'700'000'000'000);
    save.Map99BeginTime = 1'700'000'000;
    save.Map99ConfigId = 4;
    CommonUtils::LevelPassed(499003);
    client.TryRefreshMap99(1);
    EXPECT_EQ(client.GetCurrLevelIdByMapId(99), 199001);
}

TEST_F(ClientMgrTest, ABrokenSaveMayNameAnyRestaurant) {
    save.UpgradeData.MapUnlockOrder.Add(INT_MAX);
    save.MaxLevel = save.Map99ConfigId = INT_MAX;
    EXPECT_EQ(CommonUtils::GetUnlockedLevel(), INT_MAX);
    EXPECT_EQ(client.GetCurrLevelIdByMapId(99), 199001);
}

TEST_F(ClientMgrTest, NothingOpensWithoutItsKeys) {
    EXPECT_FALSE(client.UnlockNewWorld(2));
    EXPECT_EQ(client.WorldIdMax(), 1);
    EXPECT_FALSE(client.UnlockRoundByLevelId(2001, 10, false));
    EXPECT_EQ(client.MaxRoundId(), 0);
    client.DebugUnlockWorld(2);
    EXPECT_TRUE(client.IsUnlock(3));
    EXPECT_FALSE(client.UnlockNewWorld(2)) << "it is open already";
}
