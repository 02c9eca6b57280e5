// How the content was packed: the text "Settings/AssetConfigController", which the packer writes.
#pragma once

#include "engine/core/Manager.h"

struct BundleState {
    std::string Path;                                       // "UI/Common", for the bundle ui/common.ab
    bool InInitialPacket = false;                           // it comes with the game
    bool FromOutside = false;                               // it comes from another set of bundles, where it is called:
    std::string NameOutside, GroupOutside, PathOutside, MD5Outside, IOSMD5Outside;

    ColumnList Columns() const;
};

struct BundleGroup {
    std::string GroupName, Version;
    int GroupIndex = 0;
    std::vector<BundleState> Paths;
    bool UpdateWholeAB = false;

    // "ui/common" for each bundle that comes with the game and belongs to its own set; with `inside` false, to another set.
    std::vector<std::string> GetInInitialPacketPaths(bool inside) const;

    ColumnList Columns() const;
};

// The version of something that several games share.
struct AssetCommonCfg {
    std::string Name, Version;
    ColumnList Columns() const;
};

class AssetConfigController : public Manager<AssetConfigController> {
public:
    std::string RootVersion = "v1_0_0";
    std::string VersionCode = "1";                          // of the version file that the server has for this program
    bool CopyBundleToDownloadPath = false;
    std::vector<BundleGroup> Groups;
    std::vector<AssetCommonCfg> AssetCommonCfgs;
    std::string EnhancedEncryptionSecret;                   // the key of encrypted bundles; never logged

    ColumnList Columns() const override;

private:
    void Created() override;
};
