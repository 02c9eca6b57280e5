#include "game/config/MapConfigSet.h"

#include "game/config/ConfigFile.h"
#include "tests/game/config/ConfigFixture.h"

namespace {

struct MapConfigSetTest : ConfigFixture {
    std::unique_ptr<MapConfigSet> Read(const std::string& tables) {
        packed["Configs/Map3Config/mapconfigs"] = R"({"level":[{"levelid":3007,"Reward1_ID":101}],"timeline":[{}])" + tables + "}";
        return MapConfigSet::FileOf(3).Read<MapConfigSet>();
    }
};

template <class Row, class Id>
std::vector<int> Ids(const std::vector<const Row*>& rows, Id Row::*id) {
    std::vector<int> ids;
    for (const Row* row : rows) ids.push_back(row->*id);
    return ids;
}

TEST_F(MapConfigSetTest, RowsOfOneAreaAreOneStove) {
    auto set = Read(R"(,"food":[{"Id":11,"Ingredients":[1,2]},{"Id":12},{"Id":13,"Ingredients":[2,3]}],
        "cookareaconfigs":[{"Id":1,"AreaId":5,"SupplyMaterial":11,"PhaseFormulaId1":21},{"Id":2,"AreaId":6,"SupplyMaterial":12},
            {"Id":3,"AreaId":5,"SupplyMaterial":12,"PhaseFormulaId1":22},{"Id":4,"AreaId":5,"SupplyMaterial":13},
            {"Id":5,"AreaId":5,"SupplyMaterial":99}])");
    ASSERT_EQ(Ids(set->GetAreaConfigs(5), &CookRegionConfig::Id), std::vector{1});
    const CookRegionConfig& stove = *set->GetAreaConfigs(5)[0];
    EXPECT_TRUE(stove.IsCombinedFoodCook);
    EXPECT_EQ(stove.SupplyMaterialList, (std::vector{11, 12, 13, 99}));
    EXPECT_EQ(stove.PhaseFormulaId1_List, (std::vector{21, 22, 0, 0}));
    EXPECT_EQ(stove.IngredientsList, (std::vector{1, 2, 12, 3}));
    EXPECT_FALSE(set->GetAreaConfigs(6)[0]->IsCombinedFoodCook);
}

TEST_F(MapConfigSetTest, RowsAreFoundByTheirValues) {
    auto set = Read(R"(,"food":[{"Id":1,"FoodHungPoint":"Bun"},{"Id":2,"Ingredients":[1,3]},{"Id":4,"Ingredients":[]}],
        "upgrade":[{"Id":21,"Level":0,"Cash":5},{"Id":21,"Level":1,"Cash":6}],
        "furnitureconfig":[{"id":8,"categoryName":"lamp","pageid":4},{"id":9,"categoryName":"lamp"},{"id":8,"categoryName":"lamp"}],
        "npcmovehungconfig":[{"ID":1,"hungName":"door"},{"ID":1,"hungName":"table"},{"ID":2,"hungName":"door"}])");
    EXPECT_EQ(set->GetCopyConfig(3007)->displayId, "7");
    EXPECT_FALSE(set->GetCopyConfig(3008));
    EXPECT_EQ(Ids(set->GetChildrenFoodConfigs(), &FoodConfig::Id), std::vector{1});
    EXPECT_EQ(Ids(set->GetParentFoodConfigsByChildId(1), &FoodConfig::Id), std::vector{2});
    EXPECT_TRUE(set->GetFoodConfigByFoodId(4)->Ingredients);
    EXPECT_FALSE(set->GetFoodConfigByFoodId(1)->Ingredients);
    EXPECT_EQ(set->GetUpConfigs(21, 1)->Cash, 6);
    EXPECT_EQ(Ids(set->GetCategoryFurniture(9), &FurnitureConfig::id), (std::vector{8, 9}));
    EXPECT_EQ(Ids(set->GetFurnitureByPageId(4), &FurnitureConfig::id), std::vector{8});
    // The last waypoint with an id or name counts.
    EXPECT_EQ(set->diningNavCfg.GetHungCfg(1)->hungName, "table");
    EXPECT_EQ(set->diningNavCfg.GetHungCfgByName("door")->ID, 2);
    EXPECT_FALSE(set->diningNavCfg.GetPlayerCfg(0));
}

TEST_F(MapConfigSetTest, InvalidTablesAreRefused) {
    for (auto [text, fault] : std::vector<std::pair<std::string, std::string>>{
             {R"({"level":[{"LevelId":3001},)", "line 1, column 28: incomplete JSON"},
             {R"({"level":[]})", "timeline is missing"},
             {R"({"level":[{"LevelId":3001}],"timeline":[]})", "level or timeline is empty"},
             {R"({"level":[{"LevelId":3001,"LevelFailType":2}],"timeline":[{}]})", "level 3001 has no FailValue"},
             {R"({"level":[{}],"timeline":[{}],"food":{}})", "food is not a list"},
             {R"({"level":[{}],"timeline":[{}],"food":[{"Id":1,"Ingredients":[2]},{"Id":2,"Ingredients":[1,3]}]})", "refers to itself"},
             // The stoves would start each other for ever.
             {R"({"level":[{}],"timeline":[{}],"cookareaconfigs":[{"AreaId":1,"TriggerCooker":2},{"AreaId":2,"TriggerCooker":1}]})", "refers to itself"}}) {
        ExpectLog(testing::AllOf(testing::StartsWith("The remote config \"map3configs\" is not used: "), testing::HasSubstr(fault)));
        remote["map3configs"] = text;
        auto set = Read("");
        ASSERT_TRUE(set) << text;
        EXPECT_TRUE(set->GetCopyConfig(3007)) << text;
    }
}

TEST_F(MapConfigSetTest, WhatHasNoEffectIsLogged) {
    for (auto [text, what] : std::vector<std::pair<std::string, std::string>>{
             {R"({"level":[{"LevelId":3001},{"LevelId":3001}],"timeline":[{}]})", "level has 3001 twice"},
             {R"({"level":[{"LevelId":3001,"LevelFailType":3,"FailValue":3}],"timeline":[{}]})", "level 3001 needs a FailValue of 1"},
             {R"({"level":[{"LevelId":3001,"LevelFailType":6,"FailValue":1}],"timeline":[{}]})", "level 3001 has an unknown LevelFailType"},
             {R"({"level":[{"LevelId":3001,"LevelPassType":3}],"timeline":[{}]})", "level 3001 has a LevelPassType that nothing counts"},
             {R"({"level":[{"LevelId":3001,"PatientTime":[60,50]}],"timeline":[{}]})", "level 3001 has more entries in PatientTime"},
             {R"({"level":[{"LevelId":3001}],"timeline":[{}],"regionunlock":[{"Id":12,"LevelRange":[3005]}]})", "12 needs the first and the last level"}}) {
        ExpectLog(testing::AllOf(testing::StartsWith("Part of the tables \"Configs/Map3Config/mapconfigs\" is ignored: "), testing::HasSubstr(what)));
        packed["Configs/Map3Config/mapconfigs"] = text;
        for (const std::string& sent : {std::string(), text + " "}) {   // the game's own text, and a remote one
            remote["map3configs"] = sent;
            auto set = MapConfigSet::FileOf(3).Read<MapConfigSet>();
            ASSERT_TRUE(set) << text;
            EXPECT_TRUE(set->GetCopyConfig(3001)) << text;
        }
    }
}

}  // namespace
