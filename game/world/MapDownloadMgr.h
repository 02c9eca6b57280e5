// Downloads the bundles of restaurants and worlds. It goes on while windows come and go, and ends with the scene.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"

#include <functional>
#include <string>
#include <vector>

enum class GroupEnum;

class MapDownloadMgr : public Manager<MapDownloadMgr> {
public:
    struct Bundle {
        GroupEnum group;
        std::string name;                                   // "ui/map2.ab"
    };

    // Fetches those that are missing or outdated, whether or not the game was left to itself until now. `progress` hears each
    // frame how much of it has come, at least once when the server has said what is missing. `done` comes once, in a later frame:
    // true when all of it is here. Who asks for a `tag` that is on its way hears of that download.
    void Download(const std::string& tag, std::vector<Bundle> bundles, std::function<void(float)> progress, std::function<void(bool)> done);
    bool IsDownloading(const std::string& tag) const { return DownloadTask.Find(tag) != nullptr; }

    // The names of a restaurant's or a world's bundles, each made of a pattern and the id.
    static std::vector<Bundle> Named(GroupEnum group, std::initializer_list<const char*> patterns, int id);
    static bool AreHere(const std::vector<Bundle>& bundles);

private:
    struct MapDownloadItem;

    void Step() override;
    static void Start(MapDownloadItem& item);

    OrderedMap<std::string, std::shared_ptr<MapDownloadItem>> DownloadTask;
};
