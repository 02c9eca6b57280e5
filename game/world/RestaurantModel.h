// A restaurant on the world map.
#pragma once

#include "engine/core/Routine.h"

#include <functional>

struct MapConfig;
struct WorldMapConfig;

enum class RestaurantState { Locked, Unlocked, NextLocked, HasNewUnlockItem, All3Star };
enum class RestaurantResourceState { NeedDownload, Downloading, Downloaded };

class RestaurantModel {
public:
    explicit RestaurantModel(const WorldMapConfig& config) : StaticData(&config) {}

    void Refresh();                                         // looks again
    // Downloads what it lacks; `progress` hears the part that is there, and at the end whether all went well.
    Routine DownloadRes(std::function<void(float)> progress, std::function<void(bool)> done,
                        bool onlyDownloadGameSceneRes = false);
    static bool IsResDownloaded(int mapId);

    const WorldMapConfig* StaticData;
    const MapConfig* mMapConfig = nullptr;
    RestaurantState RestauState = RestaurantState::Locked;
    RestaurantResourceState RestauResState = RestaurantResourceState::Downloaded;
    int NeedKeyCount = 0;                                   // what unlocks it
};
