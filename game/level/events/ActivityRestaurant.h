// The restaurant of an event that has one of its own, in three files below "Configs". For number 98:
//
//     Map98Config            kitchen, dishes, levels and their guests, as for every restaurant
//     Map98ActivityConfig    the order of the levels, and how good the kitchen is in each
//     World99Config          its row among the maps: music, combos, tips, and what stands on the table after a won level
#pragma once

#include <memory>
#include <vector>

struct ActivityLevelConfig;
struct MapConfigSet;
struct WorldMapConfig;

class ActivityRestaurant {
public:
    static constexpr int WorldId = 99;               // shared by the restaurants of all events

    explicit ActivityRestaurant(int mapId);
    ~ActivityRestaurant();

    const int MapId;
    // Tables were reloaded: the next use reads them again. Until then, pointers to rows stay valid.
    static void InitConfigs();

    // Read on first use and then kept, since a running level holds them. Null or empty, after a log line, if they can't be read.
    std::shared_ptr<const MapConfigSet> Tables() const;
    const WorldMapConfig* World() const;
    const std::vector<ActivityLevelConfig>& Levels() const;
    const ActivityLevelConfig* Level(int activityLevelId) const;
    int GetUpgradeLevel(int upgradeId, int activityLevelId) const;

private:
    struct Files;
    const Files& Read() const;
    mutable std::unique_ptr<Files> files;
};
