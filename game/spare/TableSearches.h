// Ways to find rows of the tables that nothing needs yet. Null if there is no such row.
#pragma once

#include "engine/core/Columns.h"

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
std::vector<int> GetShopType();                                            // the tabs of its shop
const ShopSetupConfig* GetShopPage(int type, int pageId);

// -- The kitchen and the hall
const BoostConfig* GetBoostConfigByIndex(int number);                      // counts from 1
const NPCMoveConfig* GetMoveCfg(const DiningNavConfig& hall, int id);
int DebugGetRoundIdByLevelId(int levelId);                                 // the last round that begins at this level or before; 0 = none

// -- The harvest
struct HalloweenCandyLevelProbabilityConfig {                              // used instead of the rows that all seasons have
    int Id = 0;
    std::string LevelRange, SugarExpectation;                              // "5,20"
    float Probability = 0, TimeCoefficient = 0;
    ColumnList Columns() const;

    std::vector<int> LevelIDRange() const;
    std::vector<int> Expectation() const;
};
int GetHighestScore();                                                     // the candy that the last box needs

// -- Bundles, by names such as "ui/common.ab"
std::vector<std::string> GetBundlePaths(const BundleGroup& group, bool inside);                  // `inside`: this game's, else the rest
bool IsInInitialPacket(const BundleGroup& group, const std::string& bundle);
std::vector<BundleState> GetOutsideBundles(const BundleGroup& group);
std::vector<BundleState> GetInInitialPacketOutsideBundles(const BundleGroup& group);
const BundleState* GetBundleByPathOutside(const BundleGroup& group, const std::string& bundle);  // by its name in the other game
bool IsPathsNoRepetition();                                                // true if no bundle is listed twice
const AssetCommonCfg* GetAssetCommonCfg(const std::string& name);
