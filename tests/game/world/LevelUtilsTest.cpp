#include "game/world/LevelUtils.h"

#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/WorldConfigManager.h"
#include "game/save/StorageCook.h"
#include "game/world/ClientMgr.h"
#include "tests/Fixture.h"
#include "tests/game/config/GameTables.h"

using namespace CommonUtils;

struct LevelUtilsTest : Fixture {};

TEST_F(LevelUtilsTest, ALevelsIdHoldsRestaurantAndKitchen) {
    struct { int level, map, kitchen, index; } cases[] = {{1001, 1, 1, 1}, {98999, 98, 98, 999}, {199010, 99, 1, 10}, {1299003, 99, 12, 3}};
    for (auto& each : cases) {
        EXPECT_EQ(GetMapIdByLevelId(each.level), each.map) << each.level;
        EXPECT_EQ(GetConfigMapIdByLevelId(each.level), each.kitchen) << each.level;
        EXPECT_EQ(GetLevelIndex(each.level), each.index) << each.level;
    }
}

TEST_F(LevelUtilsTest, AWonLevelIsSaved) {
    LevelPassed(1003);
    LevelPassed(199002);   // of map 99
    auto won = [](int map, const char* level) {
        StorageCookLevelResult* result = ClientMgr::Instance().GetStorageCookUpgradeData(map).LevelResults.Find(level);
        return result && result->Success && result->Time > 0;
    };
    EXPECT_TRUE(won(1, "1003"));
    EXPECT_TRUE(won(99, "199002"));
    EXPECT_FALSE(won(1, "1002"));
}

TEST_F(LevelUtilsTest, LevelsRoundsAndWorldsAreLinked) {
    PutTexts({{"Configs/WorldConfig/world", R"({"worlds":[{"WorldId":1},{"WorldId":2}],"world1":[{"MapId":1}],"world2":[{"MapId":3}]})"},
              {"Configs/Map3Config/mapconfigs", R"({"level":[{}],"timeline":[{}],"food":[{"Id":7,"UnlockLevel":3004}],
                  "upgrade":[{"Id":1,"Level":1,"Type":0},{"Id":2,"Level":1,"Type":1}]})"},
              {"Configs/CommonConfig/game", GameText({{"rounds", R"([{"Id":1,"LevelRegion":"[1001,1010]","MapId":1,"WorldId":1},
                                                                   {"Id":2,"LevelRegion":"[3001,3020]","MapId":3,"WorldId":2}])"}})}});
    WorldConfigManager::InitConfigs();
    GameConfigManager::InitConfigs();
    EXPECT_EQ(GetLastLevel(1001), 0) << "there is none before the first";
    EXPECT_EQ(GetLastLevel(1002), 1001);
    EXPECT_EQ(GetLastLevel(3001), 1010);
    EXPECT_EQ(GetFirstRoundIdInWorld(2), 2);
    EXPECT_EQ(GetWorldIdByRoundId(2), 2);
    EXPECT_EQ(GetWorldIdByRoundId(3), 0);

    for (const char* level : {"1004", "3015", "3005"}) PlayerSave().ReunlockLevelIds.Add(level);
    EXPECT_EQ(GetNearestReunlockLevel(2, 3011), 3015);
    EXPECT_EQ(GetNearestReunlockLevel(2, 3010), 3015) << "the first of two that are equally near";
    EXPECT_EQ(GetNearestReunlockLevel(2, 3001), 3005);
    EXPECT_EQ(GetNearestReunlockLevel(3, 3001), -1);

    auto& owned = ClientMgr::Instance().GetStorageCookUpgradeData(3).UpgradeLevels;
    owned.Set("1", 2);
    owned.Set("2", 3);
    owned.Set("5", 1);
    EXPECT_EQ(GetUpgradeTotalLevelInMap(3).food, 2);
    EXPECT_EQ(GetUpgradeTotalLevelInMap(3).cooker, 3);
    UpgradeConfig item;
    EXPECT_EQ(GetUnlockLevelId(item, 3), 1011);
    item.FoodIds = {7};
    EXPECT_EQ(GetUnlockLevelId(item, 3), 3004);
    item.UnlockLevelId = 3002;
    EXPECT_EQ(GetUnlockLevelId(item, 3), 3002);
}
