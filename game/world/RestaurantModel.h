// A restaurant on the world map.
#pragma once

#include "engine/core/Signal.h"
#include "game/world/MapDownloadMgr.h"

class LevelModel;
struct MapConfig;
struct WorldMapConfig;

enum class RestaurantState { Locked, Unlocked, NextLocked, HasNewUnlockItem, All3Star };   // the last two are never set
enum class RestaurantResourceState { NeedDownload, Downloading, Downloaded };

class RestaurantModel : public std::enable_shared_from_this<RestaurantModel> {
public:
    // Null, after a log line, if its tables are incomplete.
    static std::shared_ptr<RestaurantModel> Make(const WorldMapConfig& config);
    void Init(const RestaurantModel* before);               // the one whose keys open this one; null for a world's first

    void Refresh();                                         // updates both states
    // Downloads missing files. `progress` gets the finished part; `done` is called at the end, with true if everything is here.
    void DownloadRes(std::function<void(float)> progress = {}, std::function<void(bool)> done = {}, bool onlyDownloadGameSceneRes = false);
    static bool IsResDownloaded(int mapId);

    // For a download that somebody else may have begun. The model is up to date when the second one is raised.
    Signal<float> OnDownloading;
    Signal<bool> OnDownloadFinished;                        // true if everything is here

    const WorldMapConfig* StaticData;
    const MapConfig* mMapConfig = nullptr;
    RestaurantState RestauState = RestaurantState::Locked;
    RestaurantResourceState RestauResState = RestaurantResourceState::Downloaded;
    int NeedKeyCount = 0;                                   // to unlock it
    int ProduceKeyCount = 0;                                // from its own levels
    std::vector<std::shared_ptr<LevelModel>> Levels;

private:
    explicit RestaurantModel(const WorldMapConfig& config) : StaticData(&config) {}
    std::string Tag() const;
    void FollowDownload(MapDownloadMgr::Bundles bundles);

    bool followsDownload = false;                           // listens to its download
};
