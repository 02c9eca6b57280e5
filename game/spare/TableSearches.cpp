#include "game/spare/TableSearches.h"

#include "engine/core/Ascii.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/config/DiningNavConfig.h"
#include "game/config/GameConfigManager.h"
#include "game/config/activity/HalloweenCandyActivityConfigManager.h"
#include "game/core/FindRow.h"
#include "game/core/TextUtils.h"
#include "game/downloads/AssetConfigController.h"

#include <set>

// ---- The wardrobe

std::vector<const ColourConfig*> GetAllColourConfig(int gender) {
    return AllRows(Wardrobe().ColourConfigs, [gender](const ColourConfig& row) { return row.gender == gender; });
}

std::vector<int> GetShopType() {
    std::set<int> types;
    for (const ShopSetupConfig& page : Wardrobe().ShopSetupConfigs) types.insert(page.pageType);
    return {types.begin(), types.end()};
}

const ShopSetupConfig* GetShopPage(int type, int pageId) {
    return LastRow(Wardrobe().ShopSetupConfigs,
                   [&](const ShopSetupConfig& row) { return row.pageType == type && row.pageId == pageId; });
}

// ---- The kitchen and the hall

const BoostConfig* GetBoostConfigByIndex(int number) {
    const std::vector<BoostConfig>& rows = GameConfigManager::Instance().BoostConfigs;
    return number >= 1 && number <= static_cast<int>(rows.size()) ? &rows[static_cast<size_t>(number) - 1] : nullptr;
}

const NPCMoveConfig* GetMoveCfg(const DiningNavConfig& hall, int id) {
    return LastRow(hall.npcmoveconfig, [id](const NPCMoveConfig& row) { return row.ID == id; });
}

int DebugGetRoundIdByLevelId(int levelId) {
    const GameConfigManager& tables = GameConfigManager::Instance();
    const RoundConfig* round = LastRow(tables.RoundConfigs, [&](const RoundConfig& row) { return tables.GetRoundRange(row.Id).start <= levelId; });
    return round ? round->Id : 0;
}

// ---- The harvest

COLUMNS(HalloweenCandyLevelProbabilityConfig, Id, LevelRange, SugarExpectation, Probability, TimeCoefficient)
std::vector<int> HalloweenCandyLevelProbabilityConfig::LevelIDRange() const { return CommonUtils::StringToIntList(LevelRange); }
std::vector<int> HalloweenCandyLevelProbabilityConfig::Expectation() const { return CommonUtils::StringToIntList(SugarExpectation); }

int GetHighestScore() {
    const auto& boxes = HalloweenCandyActivityConfigManager::Instance().HalloweenCandyStateConfigs;
    return boxes.empty() ? 0 : boxes.back().NeedCandy;
}

// ---- Bundles

std::vector<std::string> GetBundlePaths(const BundleGroup& group, bool inside) {
    std::vector<std::string> paths;
    for (const BundleState& bundle : group.Paths)
        if (bundle.FromOutside != inside) paths.push_back(bundle.Path);
    return paths;
}

bool IsInInitialPacket(const BundleGroup& group, const std::string& bundle) {
    const BundleState* found = FindRow(group.Paths, [&](const BundleState& each) { return LowerCase(each.Path) + ".ab" == bundle; });
    return found && found->InInitialPacket;
}

std::vector<BundleState> GetOutsideBundles(const BundleGroup& group) {
    std::vector<BundleState> bundles;
    std::ranges::copy_if(group.Paths, std::back_inserter(bundles), &BundleState::FromOutside);
    return bundles;
}

std::vector<BundleState> GetInInitialPacketOutsideBundles(const BundleGroup& group) {
    std::vector<BundleState> bundles = GetOutsideBundles(group);
    std::erase_if(bundles, [](const BundleState& bundle) { return !bundle.InInitialPacket; });
    return bundles;
}

const BundleState* GetBundleByPathOutside(const BundleGroup& group, const std::string& bundle) {
    return FindRow(group.Paths, [&](const BundleState& each) { return LowerCase(each.PathOutside) + ".ab" == bundle; });
}

bool IsPathsNoRepetition() {
    std::vector<std::string> paths;
    for (const BundleGroup& group : AssetConfigController::Instance().Groups)
        for (const BundleState& bundle : group.Paths) paths.push_back(bundle.Path);
    std::ranges::sort(paths);
    return std::ranges::adjacent_find(paths) == paths.end();
}

const AssetCommonCfg* GetAssetCommonCfg(const std::string& name) {
    return FindRow(AssetConfigController::Instance().AssetCommonCfgs, name, &AssetCommonCfg::Name);
}
