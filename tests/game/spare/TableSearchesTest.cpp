/*
 * Checks the searches over configuration rows and asset bundles, mostly at their edges: a missing
 * row gives a null pointer, not an error. The doll and game configurations must be loaded first,
 * while the bundle searches work on a small group built here.
 */
#include "game/spare/TableSearches.h"

#include "game/character/doll/DollConfigManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/downloads/AssetConfigController.h"
#include "game/world/LevelUtils.h"
#include "tests/Fixture.h"

struct TableSearchesTest : Fixture {};

TEST_F(TableSearchesTest, RowsAndBundlesAreFound) {
    DollConfigManager::InitConfig();
    GameConfigManager::InitConfigs();
    EXPECT_FALSE(GetAllColourConfig(1).empty());
    ASSERT_FALSE(GetShopType().empty());
    EXPECT_EQ(GetShopPage(GetShopType().front(), -1), nullptr);
    // The index counts from 1, so 1 is the front row and 0 finds nothing.
    EXPECT_EQ(GetBoostConfigByIndex(1), &GameConfigManager::Instance().BoostConfigs.front());
    EXPECT_EQ(GetBoostConfigByIndex(0), nullptr);
    EXPECT_EQ(GetMoveCfg({.npcmoveconfig = {{.ID = 3}}}, 4), nullptr);
    EXPECT_EQ(DebugGetRoundIdByLevelId(1012), CommonUtils::GetRoundIdByLevelId(1012));
    EXPECT_EQ((HalloweenCandyLevelProbabilityConfig{.LevelRange = "5,20"}).LevelIDRange(), (std::vector{5, 20}));
    EXPECT_EQ(GetHighestScore(), 0);

    BundleGroup group{.Paths = {{.Path = "UI/Common", .InInitialPacket = true},
                                {.Path = "UI/Far", .FromOutside = true, .PathOutside = "UI/Near"}}};
    EXPECT_EQ(GetBundlePaths(group, true), std::vector<std::string>{"UI/Common"});
    // Names are compared without regard to case or to the ending ".ab".
    EXPECT_TRUE(IsInInitialPacket(group, "ui/common.ab"));
    // The one outside bundle is not in the initial packet.
    EXPECT_TRUE(GetInInitialPacketOutsideBundles(group).empty());
    // The result points into the group itself, so it must not be used after the group is gone.
    EXPECT_EQ(GetBundleByPathOutside(group, "ui/near.ab"), &group.Paths[1]);
    EXPECT_TRUE(IsPathsNoRepetition());
    EXPECT_EQ(GetAssetCommonCfg("none"), nullptr);
}
