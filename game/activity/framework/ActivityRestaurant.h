// The restaurant of an event that has one of its own, in three files below "Configs". For number 98:
//
//     Map98Config            kitchen, dishes, levels and their guests, as for every restaurant
//     Map98ActivityConfig    the order of the levels, and how good the kitchen is in each
//     World99Config          its row there: music, combos, tips, and what stands on the table after a won level
#pragma once

#include <memory>
#include <vector>

struct ActivityLevelConfig;
struct MapConfigSet;
struct WorldMapConfig;

class ActivityRestaurant {
public:
    static constexpr int WorldId = 99;               // of all that belong to events

    explicit ActivityRestaurant(int mapId);
    ~ActivityRestaurant();

    const int MapId;
    static void InitConfigs();                       // there are new tables: all are read anew when they are next wanted

    // Read when they are first wanted, and then kept: a level holds them. Null or empty, after a log line, when they cannot be.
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
