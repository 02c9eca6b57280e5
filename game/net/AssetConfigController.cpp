/*
 * Reads the bundle table from the settings when the controller is created, and answers questions
 * about it: which bundles belong to the initial packet, which come from outside, and which row a
 * file name means. The queries leave the table unchanged. Paths in it carry no ".ab" and may hold
 * capitals, while the lookups expect lower-case names with ".ab".
 */
#include "game/net/AssetConfigController.h"

#include "engine/data/Ascii.h"
#include "game/core/FindRow.h"
#include "game/core/SettingsAsset.h"

COLUMNS(BundleState, Path, InInitialPacket, FromOutside, NameOutside, GroupOutside, PathOutside, MD5Outside, IOSMD5Outside)
COLUMNS(BundleGroup, GroupName, Version, GroupIndex, Paths, UpdateWholeAB)
COLUMNS(AssetCommonCfg, Name, Version)
COLUMNS(AssetConfigController, RootVersion, VersionCode, CopyBundleToDownloadPath, Groups, AssetCommonCfgs, EnhancedEncryptionSecret)

std::vector<std::string> BundleGroup::GetInInitialPacketPaths(bool inside) const {
    std::vector<std::string> paths;
    // `inside` true picks the rows whose FromOutside is false, and `inside` false the others. A
    // row "UI/Home" comes back as "ui/home" here, whereas GetBundlePaths keeps the capitals.
    for (const BundleState& bundle : Paths)
        if (bundle.InInitialPacket && bundle.FromOutside != inside) paths.push_back(LowerCase(bundle.Path));
    return paths;
}

std::vector<std::string> BundleGroup::GetBundlePaths(bool inside) const {
    std::vector<std::string> paths;
    for (const BundleState& bundle : Paths)
        if (bundle.FromOutside != inside) paths.push_back(bundle.Path);
    return paths;
}

bool BundleGroup::IsInInitialPacket(const std::string& bundle) const {
    // A row "UI/Home" matches "ui/home.ab" alone; a name with capitals finds nothing.
    const BundleState* found = FindRow(Paths, [&](const BundleState& each) { return LowerCase(each.Path) + ".ab" == bundle; });
    return found && found->InInitialPacket;
}

std::vector<BundleState> BundleGroup::GetOutsideBundles() const {
    std::vector<BundleState> bundles;
    std::ranges::copy_if(Paths, std::back_inserter(bundles), &BundleState::FromOutside);
    return bundles;
}

std::vector<BundleState> BundleGroup::GetInInitialPacketOutsideBundles() const {
    std::vector<BundleState> bundles = GetOutsideBundles();
    std::erase_if(bundles, [](const BundleState& bundle) { return !bundle.InInitialPacket; });
    return bundles;
}

const BundleState* BundleGroup::GetBundleByPathOutside(const std::string& bundle) const {
    return FindRow(Paths, [&](const BundleState& each) { return LowerCase(each.PathOutside) + ".ab" == bundle; });
}

bool AssetConfigController::IsPathsNoRepetition() const {
    std::vector<std::string> paths;
    for (const BundleGroup& group : Groups)
        for (const BundleState& bundle : group.Paths) paths.push_back(bundle.Path);
    // Sorting brings equal paths from all groups side by side, where adjacent_find sees them.
    // Paths that differ only in case count as different.
    std::ranges::sort(paths);
    return std::ranges::adjacent_find(paths) == paths.end();
}

const AssetCommonCfg* AssetConfigController::GetAssetCommonCfg(const std::string& name) const {
    return FindRow(AssetCommonCfgs, name, &AssetCommonCfg::Name);
}

void AssetConfigController::Created() { ReadSettings("Settings/AssetConfigController", Columns(), this); }
