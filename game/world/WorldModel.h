// A world: its restaurants, and the levels in them.
#pragma once

#include <memory>
#include <vector>

class LevelModel;
class RestaurantModel;
class RoundModel;
struct MapConfig;
struct WorldConfig;

// What the world map draws of a restaurant.
struct WorldPartModel {
    const MapConfig* StaticData;
    std::vector<std::shared_ptr<LevelModel>> Levels;
};

// The keys for the journey to another world. They count once the last restaurant before it is open; until then they open that one.
struct Fare {
    bool CanPay() const { return counts && keys >= price; }

    bool counts = false;
    int keys = 0, price = 0;                                // what the player has, and what the journey costs
};

class WorldModel {
public:
    explicit WorldModel(const WorldConfig& config);
    static bool Exists(int worldId);                        // whether there is such a world, with a restaurant in it
    static Fare FareTo(int worldId);

    void Track(const std::shared_ptr<LevelModel>& level);   // the map shows this level, so its state follows the save from now on
    void UpdateFromStorage();
    LevelModel* GetLevelModel(int levelId) const;           // null when it isn't in this world
    RestaurantModel* GetRestaurantModelById(int mapId) const;
    RoundModel* GetRoundModelByLevelIdx(int levelId) const;
    RoundModel* GetRoundModelByRoundId(int roundId) const;

    // They search the unlocked rounds. -1 = none.
    int GetRecommendedNextLevel() const;
    int GetFistKeyInCurrWorld() const;                      // the first level that still has its key

    void CreateReunlockLevel(int levelId);                  // `levelId` was won: another level may be offered again
    static void SaveReunlockLevel(int levelId, bool offered);

    const WorldConfig* StaticData;
    std::vector<std::shared_ptr<LevelModel>> Levels;
    std::vector<std::shared_ptr<RestaurantModel>> Restaurants;
    std::vector<std::shared_ptr<RoundModel>> Rounds;
    std::vector<WorldPartModel> WorldParts;
    int KeyCountToNextWorld = 0;                            // all keys that can be won here

private:
    template <class Fits>
    int FirstUnlocked(Fits fits) const;                     // a level's id
};
