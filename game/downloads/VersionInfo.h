// A version file: the bundles of one release of the content, in the groups in which they are kept up to date. There are three: the one that
// this program was built with, the one for the bundles on this device, and the server's.
#pragma once

#include "engine/core/Columns.h"

enum class AssetState { NotExist, ExistInDownLoad };    // ExistInDownLoad: kept when another build was installed

struct AssetBundleInfo {
    std::string AssetBundleName;                        // "ui/map2.ab", below the download folder; empty for an unknown one
    std::vector<std::string> DependenciesBundleNames;   // bundles that it depends on
    std::string HashString;                             // identifies its content
    std::string Md5;                                    // of the file
    uint32_t Crc = 0;
    AssetState State = AssetState::NotExist;
    bool FromOutside = false;                           // it comes from another set of bundles, where it has its own name:
    std::string AssetBundleNameOutside;

    ColumnList Columns() const;
    bool operator==(const AssetBundleInfo&) const = default;
};

struct VersionItemInfo {
    OrderedMap<std::string, AssetBundleInfo> AssetBundles;   // by name
    std::string Version;
    bool UpdateWholeGroup = false;                      // all its bundles are kept up to date, not only those that the player uses

    ColumnList Columns() const;
    bool operator==(const VersionItemInfo&) const = default;
};

struct VersionInfo {
    std::string Version;                                // "v1_0_0", also the server's folder of the bundles
    OrderedMap<std::string, VersionItemInfo> ResGroups; // "CommonRes", "ConfigRes", "MapRes", "WorldRes"
    std::string UniqueID;                               // different for each build
    std::string EngineVersion;

    // Returns none if the text is no version file. Bundles with an invalid name are skipped, which is logged.
    static std::optional<VersionInfo> Read(std::string_view text);
    std::string Write() const;

    void Add(const std::string& group, VersionItemInfo item);       // logs an error if the group exists
    void Refresh(const std::string& group, const VersionItemInfo& item);
    const VersionItemInfo* GetVersionItemInfo(const std::string& group) const { return ResGroups.Find(group); }
    const AssetBundleInfo* Find(const std::string& group, const std::string& bundle) const;
    const AssetBundleInfo* Find(const std::string& bundle) const;   // in the first group that has it

    std::vector<std::string> GetAssetBundlesByKey(const std::string& group) const;
    // Empty when there is none.
    std::string GetAssetBundleByKeyAndName(const std::string& group, const std::string& bundle) const;
    std::string GetAssetBundleHash(const std::string& group, const std::string& bundle) const;
    std::string GetAssetBundleMd5(const std::string& group, const std::string& bundle) const;
    bool GetAssetBundleFromOutside(const std::string& bundle) const;
    std::string GetAssetBundleNameOutside(const std::string& bundle) const;

    ColumnList Columns() const;
    bool operator==(const VersionInfo&) const = default;
};
