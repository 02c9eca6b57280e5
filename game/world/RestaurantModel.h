// A restaurant on the world map.
#pragma once

#include "engine/core/Signal.h"
#include "game/world/MapDownloadMgr.h"

class LevelModel;
struct MapConfig;
struct WorldMapConfig;

enum class RestaurantState { Locked, Unlocked, NextLocked, HasNewUnlockItem, All3Star };   // nothing makes the last two
enum class RestaurantResourceState { NeedDownload, Downloading, Downloaded };

class RestaurantModel : public std::enable_shared_from_this<RestaurantModel> {
public:
    // Null, after a log line, when its tables are not complete.
    static std::shared_ptr<RestaurantModel> Make(const WorldMapConfig& config);
    void Init(const RestaurantModel* before);               // the one whose keys open this one; null for a world's first

    void Refresh();                                         // looks again
    // Downloads what it lacks; `progress` hears the part that is there, and `done` at the end whether all went well.
    void DownloadRes(std::function<void(float)> progress = {}, std::function<void(bool)> done = {}, bool onlyDownloadGameSceneRes = false);
    static bool IsResDownloaded(int mapId);

    // For who follows a download that somebody else may have begun. The model has looked again before the second.
    Signal<float> OnDownloading;
    Signal<bool> OnDownloadFinished;                        // whether all went well

    const WorldMapConfig* StaticData;
    const MapConfig* mMapConfig = nullptr;
    RestaurantState RestauState = RestaurantState::Locked;
    RestaurantResourceState RestauResState = RestaurantResourceState::Downloaded;
    int NeedKeyCount = 0;                                   // what unlocks it
    int ProduceKeyCount = 0;                                // what its own levels bring
    std::vector<std::shared_ptr<LevelModel>> Levels;

private:
    explicit RestaurantModel(const WorldMapConfig& config) : StaticData(&config) {}
    std::string Tag() const;
    void Follow(MapDownloadMgr::Bundles bundles);

    bool following = false;                                 // hears of its download
};
