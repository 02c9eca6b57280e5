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
    _MapConfigDict.clear();
    for (auto& [mapId, reading] : std::exchange(mAsyncTasks, {})) {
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
    Subscription subscription = mAsyncCfgCallbacks[mapId].Add(std::move(callback));
    if (!mAsyncTasks.contains(mapId)) Read(mapId);
    return subscription;
}

MapConfigManager::Set MapConfigManager::TryGetMapConfigSet(int mapId) const {
    auto found = _MapConfigDict.find(mapId);
    return found == _MapConfigDict.end() ? nullptr : found->second;
}

void MapConfigManager::MakeCurrent(int mapId) {
    if (mapId == current) return;
    if (current > 0) mDelayProcess[current] = Run(DelayDeleteMap(current));
    current = mapId;
    if (auto leaving = mDelayProcess.extract(mapId)) Stop(leaving.mapped());
}

Routine MapConfigManager::DelayDeleteMap(int mapId) {
    co_await RealSeconds(DELAY_TIME);
    mDelayProcess.erase(mapId);
    _MapConfigDict.erase(mapId);
}

void MapConfigManager::Read(int mapId) {
    auto reading = mAsyncTasks[mapId] = std::make_shared<Reading>();
    auto work = [reading, file = MapConfigSet::FileOf(mapId)] {
        if (!reading->stopped) reading->set = file.Read<MapConfigSet>();
    };
    Worker::Instance().Add(work, [self = Ref(this), mapId, reading](bool) {
        if (self && !reading->stopped) self->Finish(mapId, reading->set);
    });
}

// Keeps the set, unless its restaurant was left over two seconds ago, and runs all waiting callbacks.
void MapConfigManager::Finish(int mapId, Set set) {
    if (auto reading = mAsyncTasks.extract(mapId)) reading.mapped()->stopped = true;
    if (set && (mapId == current || mDelayProcess.contains(mapId))) _MapConfigDict[mapId] = set;
    if (auto waiting = mAsyncCfgCallbacks.extract(mapId)) waiting.mapped()(set);
}
