/*
 * Fills the packing settings from their text as soon as the manager is created; the column lists
 * name the fields that are read.
 */
#include "game/downloads/AssetConfigController.h"

#include "engine/core/Ascii.h"
#include "game/core/SettingsAsset.h"

COLUMNS(BundleState, Path, InInitialPacket, FromOutside, NameOutside, GroupOutside, PathOutside, MD5Outside, IOSMD5Outside)
COLUMNS(BundleGroup, GroupName, Version, GroupIndex, Paths, UpdateWholeAB)
COLUMNS(AssetCommonCfg, Name, Version)
COLUMNS(AssetConfigController, RootVersion, VersionCode, CopyBundleToDownloadPath, Groups, AssetCommonCfgs, EnhancedEncryptionSecret)

std::vector<std::string> BundleGroup::GetInInitialPacketPaths(bool inside) const {
    // With `inside` true the comparison below keeps bundles whose FromOutside is false, so
    // "UI/Common" becomes "ui/common".
    std::vector<std::string> paths;
    for (const BundleState& bundle : Paths)
        if (bundle.InInitialPacket && bundle.FromOutside != inside) paths.push_back(LowerCase(bundle.Path));
    return paths;
}

void AssetConfigController::Created() { ReadSettings("Settings/AssetConfigController", Columns(), this); }
