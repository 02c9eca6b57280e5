// The tables of the restaurants. Only those of the one in use are kept; another one's go two seconds after it was left, while
// whoever holds its set can go on using it.
#pragma once

#include "engine/core/Manager.h"

#include <atomic>
#include <functional>
#include <memory>
#include <unordered_map>

class MapConfigSet;

class MapConfigManager : public Manager<MapConfigManager> {
public:
    using Set = std::shared_ptr<const MapConfigSet>;

    // Lets go of all sets, for there are new tables. Those that somebody waits for are read anew.
    void InitConfigs();

    // Read at once when it isn't there. None, as below, when it cannot be read, or when no world has this restaurant.
    Set GetMapConfigSet(int mapId);
    // Read beside the game; called at once when it is there. Who asks keeps the subscription, and is not called without it.
    [[nodiscard]] Subscription GetMapConfigSetAsync(int mapId, std::function<void(Set)> callback);
    Set TryGetMapConfigSet(int mapId) const;     // only when it is there

private:
    struct Reading;

    void MakeCurrent(int mapId);
    Routine DelayDeleteMap(int mapId);
    void Read(int mapId);
    void Finish(int mapId, Set set);

    std::unordered_map<int, Set> _MapConfigDict;
    std::unordered_map<int, Signal<Set>> mAsyncCfgCallbacks;                 // who waits
    std::unordered_map<int, std::shared_ptr<Reading>> mAsyncTasks;           // what is read beside the game
    int current = 0;
    std::unordered_map<int, Ref<Task>> mDelayProcess;                        // those that were left within the last two seconds
};
