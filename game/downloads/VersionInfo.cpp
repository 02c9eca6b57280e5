/*
 * Reads, writes, merges and searches the list of bundles of a release. Read parses JSON into
 * groups and drops the bundles with unusable names, so that the rest can serve as paths. Add and
 * Refresh change the groups. The getters for a single bundle go through the two Find overloads,
 * which return a pointer into this object or null, and turn null into an empty or false answer.
 * Such a pointer must not be kept across a change of the groups.
 */
#include "game/downloads/VersionInfo.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"

COLUMNS(AssetBundleInfo, AssetBundleName, DependenciesBundleNames, HashString, Md5, Crc, State, FromOutside, AssetBundleNameOutside)
COLUMNS(VersionItemInfo, AssetBundles, Version, UpdateWholeGroup)
COLUMNS(VersionInfo, Version, ResGroups, UniqueID, EngineVersion)

std::optional<VersionInfo> VersionInfo::Read(std::string_view text) {
    auto document = JsonDocument::Parse(text);
    ReadContext context;
    VersionInfo info;
    if (!document || !document->Root().IsObject() || !ReadRecord(info, document->Root(), context)) return std::nullopt;
    // The version is the name of a folder on the server, and becomes part of URLs.
    if (!IsSafeRelativePath(info.Version)) return std::nullopt;
    for (auto& [name, group] : info.ResGroups) {
        // Collected first and erased afterwards, as erasing inside the loop would disturb the
        // iteration. A key must also equal the name in its record, since lookups go by the key but
        // GetAssetBundleByKeyAndName hands out the name.
        std::vector<std::string> unsafe;
        for (auto& [key, bundle] : group.AssetBundles)
            if (!IsSafeRelativePath(key) || key != bundle.AssetBundleName) unsafe.push_back(key);
        for (const std::string& key : unsafe) {
            std::string quoted;
            AppendJson(quoted, key);
            Log::Warning("The version file has a bundle with an invalid name: {}", quoted);
            group.AssetBundles.Erase(key);
        }
    }
    return info;
}

std::string VersionInfo::Write() const {
    std::string text;
    WriteRecord(*this, text);
    return text;
}

void VersionInfo::Add(const std::string& group, VersionItemInfo item) {
    // The group that is there stays as it is; the new one is dropped.
    if (ResGroups.Find(group)) Log::Error("The version file has the group {} twice", group);
    else ResGroups[group] = std::move(item);
}

void VersionInfo::Refresh(const std::string& group, const VersionItemInfo& item) {
    VersionItemInfo* known = ResGroups.Find(group);
    if (!known) return Add(group, item);
    // Bundles are added or overwritten, none removed: if a and b are known, an item with a newer b
    // and c leaves a, the newer b and c. The known group keeps its own Version and
    // UpdateWholeGroup.
    for (auto& [name, bundle] : item.AssetBundles) known->AssetBundles[name] = bundle;
}

const AssetBundleInfo* VersionInfo::Find(const std::string& group, const std::string& bundle) const {
    const VersionItemInfo* item = GetVersionItemInfo(group);
    return item ? item->AssetBundles.Find(bundle) : nullptr;
}

const AssetBundleInfo* VersionInfo::Find(const std::string& bundle) const {
    for (auto& [name, group] : ResGroups)
        if (const AssetBundleInfo* found = group.AssetBundles.Find(bundle)) return found;
    return nullptr;
}

std::vector<std::string> VersionInfo::GetAssetBundlesByKey(const std::string& group) const {
    std::vector<std::string> names;
    if (const VersionItemInfo* item = GetVersionItemInfo(group))
        for (auto& [name, bundle] : item->AssetBundles) names.push_back(name);
    return names;
}

std::string VersionInfo::GetAssetBundleByKeyAndName(const std::string& group, const std::string& bundle) const {
    // An unknown bundle gives an empty name without a log entry, unlike in the getters below.
    const AssetBundleInfo* found = Find(group, bundle);
    return found ? found->AssetBundleName : "";
}

std::string VersionInfo::GetAssetBundleHash(const std::string& group, const std::string& bundle) const {
    const AssetBundleInfo* found = Find(group, bundle);
    // A known bundle whose hash is empty gives the same answer as an unknown one; the log tells
    // them apart.
    if (!found) Log::Error("GetAssetBundleHash error:{}->{}", group, bundle);
    return found ? found->HashString : "";
}

std::string VersionInfo::GetAssetBundleMd5(const std::string& group, const std::string& bundle) const {
    const AssetBundleInfo* found = Find(group, bundle);
    if (!found) Log::Error("GetAssetBundleMd5 error:{}->{}", group, bundle);
    return found ? found->Md5 : "";
}

bool VersionInfo::GetAssetBundleFromOutside(const std::string& bundle) const {
    const AssetBundleInfo* found = Find(bundle);
    if (!found) Log::Error("can not find : {} in GetAssetBundleFromOutside", bundle);
    // False means either that the bundle is unknown, which is logged, or that it belongs to this
    // set.
    return found && found->FromOutside;
}

std::string VersionInfo::GetAssetBundleNameOutside(const std::string& bundle) const {
    const AssetBundleInfo* found = Find(bundle);
    if (!found) Log::Error("can not find : {} in GetAssetBundleNameOutside", bundle);
    return found ? found->AssetBundleNameOutside : "";
}
