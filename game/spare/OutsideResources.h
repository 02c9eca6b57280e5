// Bundles of two other games that share restaurants and rooms with this one: which of them this game uses, and where they are. No
// content uses them yet.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/OrderedMap.h"

struct BaseFolderInfo {
    std::string Path;
    bool InInitialPacket = false;
    ColumnList Columns() const;
};
using RoomFolderInfo = BaseFolderInfo;

struct VavorevFolderInfo {
    std::string LocalPath, RemotePath;
    ColumnList Columns() const;
};

struct VavorevMapInfo {
    int LocalId = 0, RemoteId = 0;
    bool InInitialPacket = false;
    ColumnList Columns() const;
};

// An entry in the other game's own list of bundles.
struct BaseVersionFileItem {
    std::string batchName, sourcePath, targetPath, md5;
    int versionCode = 0;
    ColumnList Columns() const;
};

// A bundle of the other game, described like one of this game.
struct BaseResFakeInfo {
    std::string DownloadABPath, LocalABPath;         // on the other game's server, and here
    bool InInitialPacket = false;
    int VersionCode = 0;
    std::string Md5, Md5Ios, TargetPath;
    std::vector<std::string> DependenciesBundleNames;

    const std::string& GetPlatformMd5() const { return Md5; }
    ColumnList Columns() const;
};

class OutsideConfigController {
public:
    std::string ResServerURL() const;
    std::string AssetBundleDownloadPath() const { return ResServerURL() + "android"; }
    std::string GetDownLoadUrl(const BaseResFakeInfo& bundle) const;
    std::string GetDownLoadUrlForInitial(const BaseResFakeInfo& bundle) const;
    const BaseResFakeInfo* GetRoomResInfoByABPath(const std::string& bundle) const;
    void RefreshMd5(const OrderedMap<std::string, BaseVersionFileItem>& items, bool ios);

    std::string VersionFileName;
    std::string Res_Server_URL_Release, Res_Server_URL_Beta;   // empty: a folder of this game's server
    int ResVersionCode = 0;
    std::vector<BaseResFakeInfo> FakeVersionInfos;

protected:
    explicit OutsideConfigController(const char* folder) : folder(folder) {}

private:
    std::string folder;
};

class VavorevGameConfigController : public Manager<VavorevGameConfigController>, public OutsideConfigController {
public:
    VavorevGameConfigController() : OutsideConfigController("Halvard/") { VersionFileName = "pathfile/pathfile_vavorev.json"; }

    std::vector<VavorevFolderInfo> FolderPaths;
    std::vector<VavorevMapInfo> MapInfos;

    BaseResFakeInfo MakeInfo(bool inInitialPacket, const std::string& localPath, const std::string& remotePath) const;
    ColumnList Columns() const override;

private:
    void Created() override;
};

class BrindleConfigController : public Manager<BrindleConfigController>, public OutsideConfigController {
public:
    BrindleConfigController() : OutsideConfigController("BrindleRes/") { VersionFileName = "pathfile/pathfile_scene.json"; }

    std::vector<RoomFolderInfo> RoomFolderInfos;
    std::vector<std::string> RoomChildFolders{"2DRes", "Item", "Room"};
    bool UseCommonAnimator = false;

    BaseResFakeInfo MakeInfo(const RoomFolderInfo& room, const std::string& item) const;
    ColumnList Columns() const override;

private:
    void Created() override;
};
