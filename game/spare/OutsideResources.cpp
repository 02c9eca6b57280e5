#include "game/spare/OutsideResources.h"

#include "engine/core/Ascii.h"
#include "game/core/ConfigurationController.h"
#include "game/core/FindRow.h"
#include "game/core/SettingsAsset.h"

COLUMNS(BaseFolderInfo, Path, InInitialPacket)
COLUMNS(VavorevFolderInfo, LocalPath, RemotePath)
COLUMNS(VavorevMapInfo, LocalId, RemoteId, InInitialPacket)
COLUMNS(BaseVersionFileItem, batchName, sourcePath, targetPath, md5, versionCode)
COLUMNS(BaseResFakeInfo, DownloadABPath, LocalABPath, InInitialPacket, VersionCode, Md5, Md5Ios, TargetPath, DependenciesBundleNames)
COLUMNS(VavorevGameConfigController, VersionFileName, Res_Server_URL_Release, Res_Server_URL_Beta, FolderPaths, MapInfos,
        ResVersionCode, FakeVersionInfos)
COLUMNS(BrindleConfigController, VersionFileName, Res_Server_URL_Release, Res_Server_URL_Beta, RoomFolderInfos, RoomChildFolders, UseCommonAnimator,
        ResVersionCode, FakeVersionInfos)

std::string OutsideConfigController::ResServerURL() const {
    const auto& settings = ConfigurationController::Instance();
    const std::string& own = settings.IsRelease() ? Res_Server_URL_Release : Res_Server_URL_Beta;
    return own.empty() ? settings.ResServerURL() + folder : own;
}

std::string OutsideConfigController::GetDownLoadUrl(const BaseResFakeInfo& bundle) const {
    return AssetBundleDownloadPath() + "/" + LowerCase(bundle.DownloadABPath);
}

std::string OutsideConfigController::GetDownLoadUrlForInitial(const BaseResFakeInfo& bundle) const {
    return Res_Server_URL_Beta + "android/" + LowerCase(bundle.DownloadABPath);
}

const BaseResFakeInfo* OutsideConfigController::GetRoomResInfoByABPath(const std::string& bundle) const {
    return FindRow(FakeVersionInfos, [&](const BaseResFakeInfo& each) { return EqualIgnoringCase(each.LocalABPath, bundle); });
}

void OutsideConfigController::RefreshMd5(const OrderedMap<std::string, BaseVersionFileItem>& items, bool ios) {
    for (BaseResFakeInfo& bundle : FakeVersionInfos) {
        auto same = [&](const auto& each) {
            return each.second.versionCode == bundle.VersionCode && EqualIgnoringCase(each.second.targetPath, bundle.TargetPath);
        };
        auto found = std::ranges::find_if(items, same);
        if (found != items.end()) (ios ? bundle.Md5Ios : bundle.Md5) = found->second.md5;
    }
}

void VavorevGameConfigController::Created() { ReadSettings("Settings/VavorevGameConfigController", Columns(), this); }

BaseResFakeInfo VavorevGameConfigController::MakeInfo(bool inInitialPacket, const std::string& localPath, const std::string& remotePath) const {
    std::string remote = fmt::format("{}/{}.ab", ResVersionCode, remotePath);
    return {.DownloadABPath = remote,
            .LocalABPath = localPath + ".ab",
            .InInitialPacket = inInitialPacket,
            .VersionCode = ResVersionCode,
            .TargetPath = remote};
}

void BrindleConfigController::Created() { ReadSettings("Settings/BrindleConfigController", Columns(), this); }

BaseResFakeInfo BrindleConfigController::MakeInfo(const RoomFolderInfo& room, const std::string& item) const {
    std::string remote = fmt::format("{}/{}/{}.ab", ResVersionCode, room.Path, item), kind = LowerCase(item);
    BaseResFakeInfo info{.DownloadABPath = remote, .LocalABPath = fmt::format("{}/{}.ab", room.Path, item), .InInitialPacket = room.InInitialPacket,
                         .VersionCode = ResVersionCode, .TargetPath = remote};
    if (kind == "item" || kind == "room") info.DependenciesBundleNames.push_back("dummymaterial.ab");
    if (kind == "room") info.DependenciesBundleNames.push_back(LowerCase(room.Path) + "/item.ab");
    return info;
}
