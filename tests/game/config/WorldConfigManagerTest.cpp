#include "game/config/WorldConfigManager.h"

#include "tests/game/config/ConfigFixture.h"

namespace {

struct WorldConfigManagerTest : ConfigFixture {
    WorldConfigManagerTest() {
        packed["Configs/WorldConfig/world"] = R"({"worlds":[{"WorldId":3},{"WorldId":1}],
            "world1":[{"MapId":1}], "world3":[{"MapId":7,"ComboValue":[0,5]},{"MapId":5}]})";
        WorldConfigManager::InitConfigs();
    }
};

TEST_F(WorldConfigManagerTest, RestaurantsAreFoundInTheirWorlds) {
    const WorldConfigManager& worlds = WorldConfigManager::Instance();
    EXPECT_EQ(worlds.GetWorldConfig(3)->MapConfigs.size(), 2u);
    EXPECT_EQ(worlds.GetWorldMapConfig(7)->ComboValue, (std::vector{0, 5}));
    EXPECT_EQ(worlds.GetLastMapID(3), 5);
    EXPECT_FALSE(worlds.GetWorldConfig(2));
    EXPECT_FALSE(worlds.GetWorldMapConfig(2));
    EXPECT_EQ(worlds.GetLastMapID(2), 0);
}

TEST_F(WorldConfigManagerTest, InvalidRemoteWorldsChangeNothing) {
    for (auto [text, fault] : std::vector<std::pair<std::string, std::string>>{
             {R"({"worlds":[{"WorldId":1},{"WorldId":1}],"world1":[]})", "two worlds have the WorldId 1"},
             {R"({"worlds":[{"WorldId":1}],"world1":[{"MapId":4},{"MapId":4}]})", "two restaurants have the MapId 4"},
             {R"({"worlds":[{"WorldId":1}]})", "world1 is missing"},
             {R"({"worlds":[{"WorldId":1}],"world1":[{"MapId":4,"AccelerateFactor":0}]})", "restaurant 4 needs CoinGemExchangeRate and AccelerateFactor above 0"}}) {
        ExpectLog("The remote config \"world\" is not used: " + fault);
        remote["world"] = text;
        WorldConfigManager::InitConfigs();
        EXPECT_EQ(WorldConfigManager::Instance().GetLastMapID(3), 5) << text;
    }
}

}  // namespace
