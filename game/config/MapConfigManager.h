// The tables of the restaurants. Only the set of the restaurant that was asked for last is kept. The one before it is dropped after two
// seconds, but can still be used by those who hold it.
#pragma once

#include "engine/core/Manager.h"

#include <atomic>
#include <functional>
#include <memory>
#include <unordered_map>

struct MapConfigSet;

class MapConfigManager : public Manager<MapConfigManager> {
public:
    using Set = std::shared_ptr<const MapConfigSet>;

    // Drops all sets, because there are new tables. Sets that are being read are read again.
    void InitConfigs();

    // Reads the set now if it isn't there. Null if it can't be read or no world has this restaurant.
    Set GetMapConfigSet(int mapId);
    // Reads the set in the background; calls back at once if it is there already, and with null if it can't be read. `callback` only runs
    // while the subscription is kept.
    [[nodiscard]] Subscription GetMapConfigSetAsync(int mapId, std::function<void(Set)> callback);
    Set TryGetMapConfigSet(int mapId) const;     // null if it isn't there; reads nothing

private:
    struct Reading;

    void MakeCurrent(int mapId);
    Routine DelayDeleteMap(int mapId);
    void Read(int mapId);
    void Finish(int mapId, Set set);

    std::unordered_map<int, Set> mapConfigDict;
    std::unordered_map<int, Signal<Set>> asyncCfgCallbacks;                  // waiting callbacks
    std::unordered_map<int, std::shared_ptr<Reading>> asyncTasks;            // sets being read in the background
    int current = 0;
    std::unordered_map<int, Ref<Task>> delayProcess;                         // restaurants left within the last two seconds
};
