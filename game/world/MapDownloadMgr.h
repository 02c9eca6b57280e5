// Downloads the bundles of restaurants and worlds. Downloads continue when windows close, and end with the scene.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/OrderedMap.h"

#include <functional>
#include <string>
#include <vector>

enum class GroupEnum;
struct DownloadInfo;

class MapDownloadMgr : public Manager<MapDownloadMgr> {
public:
    struct Bundle {
        GroupEnum group;
        std::string name;                                   // "ui/map2.ab"
    };
    using Bundles = std::vector<Bundle>;

    // Downloads missing and outdated bundles, even in ProtectMode. `progress` gets the finished part in each frame, at least once after the
    // server has said what is missing. `done` is called once, in a later frame: true if everything is here. If a download with this `tag`
    // is running already, the call joins it.
    void Download(const std::string& tag, Bundles bundles, std::function<void(float)> progress, std::function<void(bool)> done);
    bool IsDownloading(const std::string& tag) const { return downloadTask.Find(tag) != nullptr; }

    // -- What to download
    static Bundles MapBundles(int mapId);                   // a restaurant; the last bundle isn't needed for its kitchen
    static Bundles WorldBundles(int worldId);               // without its restaurants
    static Bundles WorldMapBundles(int worldId);            // with its first restaurant: what the map needs
    static Bundle KitchenBundle();                          // what all kitchens share
    static Bundles Named(GroupEnum group, std::initializer_list<const char*> patterns, int id);   // "ui/map{}.ab"
    static bool AreDownloaded(const Bundles& bundles);
    // Starts to download missing and outdated bundles. A bundle without a name stands for its whole group.
    static std::vector<std::shared_ptr<const DownloadInfo>> Fetch(const Bundles& bundles);

private:
    struct MapDownloadItem;

    void Step() override;

    OrderedMap<std::string, std::shared_ptr<MapDownloadItem>> downloadTask;
};
