/*
 * Times the writing of a very large save. PlayFortyMaps fills the storage object that the manager
 * itself holds, once and untimed; each round then saves all of it again.
 */
#include "bench/Bench.h"
#include "engine/Engine.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"

namespace {

// The save of a player who has won every level of 40 restaurants and bought most of what there is.
void PlayFortyMaps(StorageCook& cook) {
    constexpr int64_t time = 1'767'225'600'000;
    for (int map = 1; map <= 40; ++map) {
        auto& reached = cook.UpgradeData.MapUpgradeData.GetOrAdd(std::to_string(map));
        for (int level = 1; level <= 50; ++level) {
            // Map 1, level 10 gives "1010", the form of the level ids in the game. With 50 levels
            // to a map, no two maps share an id.
            std::string id = std::to_string(map * 1000 + level);
            auto& result = reached.LevelResults.GetOrAdd(id);
            result.Success = true;
            result.Time = time + level;
            // Between 1 and 4 entries for a level.
            reached.LevelEnterTime.Set(id, level % 4 + 1);
        }
        for (int item = 0; item < 30; ++item) {
            std::string id = std::to_string(map * 10'000 + item);
            reached.UpgradeLevels.Set(id, 3);
            reached.NewUpgradeIntroduce.Set(id, true);
        }
        auto& reputation = cook.ReputationDate.GetOrAdd(map);
        auto& furniture = cook.MapFurniture.GetOrAdd(map);
        for (int i = 0; i < 25; ++i) {
            reputation.GetTime.Add(time + i);
            reputation.Reward.Set(i, false);
            // 25 pieces to a map stay below the step of 100, so the ids differ between maps: 100
            // to 124, then 200 to 224.
            furniture.Buys.Add(map * 100 + i);
            furniture.AddPrestige.Add(map * 100 + i);
        }
        cook.UpgradeData.MapUnlockOrder.Add(map);
    }
    for (int i = 0; i < 600; ++i) {
        cook.SpinData.Id.Add(i % 8);
        cook.SpinData.Time.Add(time + i);
        cook.SpinData.IsOpenMode.Add(true);
        cook.Gallery.ActivityCardsDict.GetOrAdd(i).CardId = i;
    }
}

const Bench save("a full save, 40 maps played, on the main thread", 3, [](benchmark::State& state) {
    // A folder of its own, so that this save isn't found by the other benchmarks.
    Engine engine({.window = false, .sound = false, .data = BenchFolder() + "/save"});
    auto& manager = StorageManager::Instance();
    PlayFortyMaps(manager.GetStorage<StorageCook>());
    for (auto _ : state) manager.SaveToLocal();
});

}  // namespace
