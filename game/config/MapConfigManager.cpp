#include "game/config/MapConfigManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/Worker.h"
#include "game/config/ConfigFile.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"

static constexpr float DELAY_TIME = 2;

struct MapConfigManager::Reading {
    std::atomic<bool> stopped = false;   // the result is no longer needed
    Set set;
};

void MapConfigManager::InitConfigs() {
    mapConfigDict.clear();
    for (auto& [mapId, reading] : std::exchange(asyncTasks, {})) {
        reading->stopped = true;
        Read(mapId);
    }
}

MapConfigManager::Set MapConfigManager::GetMapConfigSet(int mapId) {
    MakeCurrent(mapId);
    if (Set set = TryGetMapConfigSet(mapId)) return set;
    double start = Clock::Steady();
    Set set;
    if (!WorldConfigManager::Instance().GetWorldMapConfig(mapId)) Log::Error("No world has restaurant {}", mapId);
    else set = MapConfigSet::FileOf(mapId).Read<MapConfigSet>();
    Log::Info("The tables of restaurant {} took {:.1f} ms", mapId, (Clock::Steady() - start) * 1000);
    Finish(mapId, set);
    return set;
}

Subscription MapConfigManager::GetMapConfigSetAsync(int mapId, std::function<void(Set)> callback) {
    MakeCurrent(mapId);
    if (Set set = TryGetMapConfigSet(mapId)) {
        callback(set);
        return {};
    }
    Subscription subscription = asyncCfgCallbacks[mapId].Add(std::move(callback));
    if (!asyncTasks.contains(mapId)) Read(mapId);
    return subscription;
}

MapConfigManager::Set MapConfigManager::TryGetMapConfigSet(int mapId) const {
    auto found = mapConfigDict.find(mapId);
    return found == mapConfigDict.end() ? nullptr : found->second;
}

void MapConfigManager::MakeCurrent(int mapId) {
    if (mapId == current) return;
    if (current > 0) delayProcess[current] = Run(DelayDeleteMap(current));
    current = mapId;
    if (auto leaving = delayProcess.extract(mapId)) Stop(leaving.mapped());
}

Routine MapConfigManager::DelayDeleteMap(int mapId) {
    co_await RealSeconds(DELAY_TIME);
    delayProcess.erase(mapId);
    mapConfigDict.erase(mapId);
}

void MapConfigManager::Read(int mapId) {
    auto reading = asyncTasks[mapId] = std::make_shared<Reading>();
    auto work = [reading, file = MapConfigSet::FileOf(mapId)] {
        if (!reading->stopped) reading->set = file.Read<MapConfigSet>();
    };
    Worker::Instance().Add(work, [self = Ref(this), mapId, reading](bool) {
        if (self && !reading->stopped) self->Finish(mapId, reading->set);
    });
}

// Keeps the set, unless its restaurant was left over two seconds ago, and runs all waiting callbacks.
void MapConfigManager::Finish(int mapId, Set set) {
    if (auto reading = asyncTasks.extract(mapId)) reading.mapped()->stopped = true;
    if (set && (mapId == current || delayProcess.contains(mapId))) mapConfigDict[mapId] = set;
    if (auto waiting = asyncCfgCallbacks.extract(mapId)) waiting.mapped()(set);
}
