/*
 * Checks which reward boxes along a restaurant's levels are current, which one comes next and
 * which one opens at a given level. The fixture writes small config tables and loads them, then
 * Init1 fills the model's fields for one map and level, and the tests compare these fields. The
 * last test replaces the tables and looks at a box's contents, which depend on what the player's
 * role owns.
 */
#include "game/level/windows/StageRewardModel.h"

#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/WorldConfigManager.h"
#include "game/save/StorageCook.h"
#include "game/world/LevelUtils.h"
#include "tests/Fixture.h"
#include "tests/game/config/GameTables.h"

struct StageRewardModelTest : Fixture {
    StageRewardModelTest() {
        // Map 1 has boxes at 1005 and 1010 with target 1, and at 1020 with target 2. Map 2 has
        // none, and map 99 has two that share a target.
        PutTexts({{"Configs/WorldConfig/world", R"({"worlds":[{"WorldId":1},{"WorldId":99}],"world1":[{"MapId":1},{"MapId":2}],"world99":[{"MapId":99}]})"},
                  {"Configs/Map1Config/mapconfigs", R"({"level":[{}],"timeline":[{}],"stagereward":[
                      {"Target":1,"Stage":1,"LevelId":1005},{"Target":1,"Stage":2,"LevelId":1010},{"Target":2,"Stage":3,"LevelId":1020}]})"},
                  {"Configs/Map2Config/mapconfigs", R"({"level":[{}],"timeline":[{}]})"},
                  {"Configs/Map99Config/mapconfigs", R"({"level":[{}],"timeline":[{}],"stagereward":[
                      {"Target":1,"Stage":1,"LevelId":99004},{"Target":1,"Stage":2,"LevelId":99011}]})"}});
        // Has to come after the texts, since it reads them.
        WorldConfigManager::InitConfigs();
    }
    StageRewardModel boxes;
};

TEST_F(StageRewardModelTest, AStretchEndsWithItsLastBox) {
    struct {
        int level, from;
        std::vector<int> stages;
        // The stage of the next box, -1 if there is none, and of the one that opens now, 0 if none
        // does. A box opens one level ahead of its own: 1004 opens the box of 1005, and at 1005
        // the next is already stage 2.
        int next, opens;
    } cases[] = {{1001, 1, {1, 2}, 1, 0}, {1004, 1, {1, 2}, 1, 1}, {1005, 1, {1, 2}, 2, 0},
                 {1010, 1010, {3}, 3, 0}, {1019, 1010, {3}, 3, 3}, {1020, 0, {}, -1, 0}};
    for (auto& each : cases) {
        boxes.Init1(1, each.level);
        std::vector<int> stages;
        for (const StageRewardConfig* box : boxes.mCurCfgs) stages.push_back(box->Stage);
        EXPECT_EQ(stages, each.stages) << each.level;
        // The level at which the stretch begins: 1 for the first, then 1010, where the last box of
        // the first stretch lay.
        EXPECT_EQ(boxes.PreLevel, each.from) << each.level;
        EXPECT_EQ(boxes.NeedAnimStage, each.next) << each.level;
        // No box is a null pointer here. Stages count from 1, so 0 can stand for it.
        EXPECT_EQ(boxes.mCurcfg ? boxes.mCurcfg->Stage : 0, each.opens) << each.level;
        EXPECT_EQ(boxes.IsFinished, each.stages.empty()) << each.level;
    }
    boxes.Init1(2, 2001);
    EXPECT_TRUE(boxes.IsFinished) << "a restaurant without boxes";
}

TEST_F(StageRewardModelTest, TheHolidayKitchensBoxesLieAlongItsLevels) {
    struct {
        int level, next, opens;
        // The distance from the start of the stretch, in levels. The leading digit doesn't count:
        // 199004 lies 3 levels along and 299010 lies 9, because their last digits are 4 and 10.
        float way;
    } cases[] = {{199001, 1, 0, 0}, {199003, 1, 1, 2}, {199004, 2, 0, 3}, {299010, 2, 2, 9}, {299011, -1, 2, 10}};
    for (auto& each : cases) {
        boxes.Init1(99, each.level);
        // Both boxes stay in the list even after the last one, unlike in map 1, where a finished
        // restaurant has an empty list.
        EXPECT_EQ(boxes.mCurCfgs.size(), 2u) << each.level;
        EXPECT_EQ(boxes.NeedAnimStage, each.next) << each.level;
        EXPECT_EQ(boxes.mCurcfg ? boxes.mCurcfg->Stage : 0, each.opens) << each.level;
        EXPECT_EQ(CommonUtils::GetLevelIndex(each.level) - CommonUtils::GetLevelIndex(boxes.PreLevel), each.way) << each.level;
        EXPECT_EQ(boxes.IsFinished, each.next == -1) << each.level;
    }
}

TEST_F(StageRewardModelTest, AnOwnedDressIsReplacedInEveryReward) {
    // Reward 11 leads to reward 12, and that to dress 1901. The box holds 11 twice, 3 and 2
    // pieces, with a 7 in between.
    PutTexts({{"Configs/CommonConfig/game", GameText({{"rewards", R"([{"Id":7,"Type":2},{"Id":11,"Type":11,"ConvertRewards":[12],"ConvertQuantity":10},
                                                                     {"Id":12,"Type":8,"DressId":1901}])"}})},
              {"Configs/Map1Config/mapconfigs", R"({"level":[{}],"timeline":[{}],"stagereward":[{"Target":1,"Stage":1,"LevelId":1005,
                  "Reward1_ID":11,"Reward1_Number":3,"Reward2_ID":7,"Reward2_Number":1,"Reward3_ID":11,"Reward3_Number":2,
                  "ChangeReward1_ID":7,"ChangeReward1_Number":5}]})"}});
    GameConfigManager::InitConfigs();
    // Runs Init1 anew on each call, and takes the first box of the stretch, the one at 1005.
    auto rewards = [this] {
        boxes.Init1(1, 1001);
        return StageRewardModel::RewardsOf(*boxes.mCurCfgs.at(0));
    };
    PlayerSave().RoleData.CreatedTime = PlayerSave().RoleData.Gender = 1;
    // The two entries of the same reward are added up, 3 + 2 = 5.
    EXPECT_EQ(rewards()[11], 5);
    DollConfigManager::InitConfig();                     // the player has bought it part by part
    // Marks the parts of set 1901 one at a time; owning them all has to count as owning the dress.
    for (int part : DollConfigManager::Instance().GetSetConfig(1901)->element) RoleManager::Instance().mainRole()->SetOwnedPart(1, part);
    EXPECT_EQ(rewards()[11], 0);
    // One 7 was in the box from the start, so ten have come in place of the two entries of 11.
    EXPECT_EQ(rewards()[7], 11);
}
