// Downloads the bundles of restaurants and worlds. It goes on while windows come and go, and ends with the scene.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"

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

    // Fetches those that are missing or outdated, whether or not the game was left to itself until now. `progress` hears each
    // frame how much of it has come, at least once when the server has said what is missing. `done` comes once, in a later frame:
    // true when all of it is here. Who asks for a `tag` that is on its way hears of that download.
    void Download(const std::string& tag, Bundles bundles, std::function<void(float)> progress, std::function<void(bool)> done);
    bool IsDownloading(const std::string& tag) const { return DownloadTask.Find(tag) != nullptr; }

    // -- What there is to fetch
    static Bundles OfMap(int mapId);                        // a restaurant; the last one is not needed for its kitchen
    static Bundles OfWorld(int worldId);                    // without restaurants
    static Bundles OfWorldMap(int worldId);                 // with the first one, as the player sees it
    static Bundle OfKitchens();                             // what they share
    static Bundles Named(GroupEnum group, std::initializer_list<const char*> patterns, int id);   // "ui/map{}.ab"
    static bool AreHere(const Bundles& bundles);
    // Begins with those that are missing or outdated. One without a name stands for its whole group.
    static std::vector<std::shared_ptr<const DownloadInfo>> Fetch(const Bundles& bundles);

private:
    struct MapDownloadItem;

    void Step() override;

    OrderedMap<std::string, std::shared_ptr<MapDownloadItem>> DownloadTask;
};
