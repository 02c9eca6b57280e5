#include "game/world/LevelUtils.h"

#include "game/world/ClientMgr.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/WorldConfigManager.h"
#include "game/save/StorageCook.h"
#include "tests/Fixture.h"

using namespace CommonUtils;

struct LevelUtilsTest : Fixture {};

TEST_F(LevelUtilsTest, AnIdTellsRestaurantAndKitchen) {
    struct { int level, map, kitchen, index; } cases[] = {{1001, 1, 1, 1}, {98999, 98, 98, 999}, {199010, 99, 1, 10}, {1299003, 99, 12, 3}};
    for (auto& each : cases) {
        EXPECT_EQ(GetMapIdByLevelId(each.level), each.map) << each.level;
        EXPECT_EQ(GetConfigMapIdByLevelId(each.level), each.kitchen) << each.level;
        EXPECT_EQ(GetLevelIndex(each.level), each.index) << each.level;
    }
}

TEST_F(LevelUtilsTest, AWonLevelStaysWon) {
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

TEST_F(LevelUtilsTest, NeighboursAndTheShopsOrder) {
    GameConfigManager::InitConfigs();
    WorldConfigManager::InitConfigs();
    EXPECT_EQ(GetLastLevel(2001), 1060) << "the end of the round before";
    EXPECT_EQ(GetLastLevel(2002), 2001);
    EXPECT_EQ(GetWorldIdByRoundId(GetFirstRoundIdInWorld(1)), 1);
    EXPECT_EQ(GetNearestReunlockLevel(1, 3010), -1);
    PlayerSave().ReunlockLevelIds.AddRange({"3015", "3005", "no level"});
    EXPECT_EQ(GetNearestReunlockLevel(1, 3010), 3015) << "of two that are as near the first one";
    EXPECT_EQ(GetNearestReunlockLevel(1, 3009), 3005);
    EXPECT_EQ(GetUnlockLevelId(UpgradeConfig(), 1), 1011) << "an item that belongs to nothing";
}
