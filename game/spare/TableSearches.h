// Finds rows of the tables by what nothing asks for yet. Null when there is none.
#pragma once

#include "engine/data/Columns.h"

#include <string>
#include <vector>

struct AssetCommonCfg;
struct BoostConfig;
struct BundleGroup;
struct BundleState;
struct ColourConfig;
struct DiningNavConfig;
struct NPCMoveConfig;
struct ShopSetupConfig;

// -- The wardrobe
std::vector<const ColourConfig*> GetAllColourConfig(int gender);
std::vector<int> GetShopType();                                            // its shop's tabs
const ShopSetupConfig* GetShopPage(int type, int pageId);

// -- The kitchen and the hall
const BoostConfig* GetBoostConfigByIndex(int number);                      // from 1 on
const NPCMoveConfig* GetMoveCfg(const DiningNavConfig& hall, int id);
int DebugGetRoundIdByLevelId(int levelId);                                 // the last round that begins there or before; 0 = none

// -- The harvest
struct HalloweenCandyLevelProbabilityConfig {                              // in place of the rows that all seasons have
    int Id = 0;
    std::string LevelRange, SugarExpectation;                              // "5,20"
    float Probability = 0, TimeCoefficient = 0;
    ColumnList Columns() const;

    std::vector<int> LevelIDRange() const;
    std::vector<int> Expectation() const;
};
int GetHighestScore();                                                     // what the last box needs

// -- Bundles, by names such as "ui/common.ab"
std::vector<std::string> GetBundlePaths(const BundleGroup& group, bool inside);                  // of all, as they are written
bool IsInInitialPacket(const BundleGroup& group, const std::string& bundle);
std::vector<BundleState> GetOutsideBundles(const BundleGroup& group);
std::vector<BundleState> GetInInitialPacketOutsideBundles(const BundleGroup& group);
const BundleState* GetBundleByPathOutside(const BundleGroup& group, const std::string& bundle);  // by its name in the other set
bool IsPathsNoRepetition();                                                // no bundle is in two groups
const AssetCommonCfg* GetAssetCommonCfg(const std::string& name);
