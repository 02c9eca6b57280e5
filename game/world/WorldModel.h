// A world: its restaurants, and the levels in them.
#pragma once

#include <memory>
#include <vector>

class LevelModel;
class RestaurantModel;
struct WorldConfig;

class WorldModel {
public:
    explicit WorldModel(const WorldConfig& config) : StaticData(&config) {}

    void UpdateFromStorage();
    LevelModel* GetLevelModel(int levelId) const;           // null when it isn't in this world
    RestaurantModel* GetRestaurantModelById(int mapId) const;
    int GetRecommendedNextLevel() const;                    // -1 = none
    void CreatReunlockLevel(int levelId);                   // after that one was won, another may be offered once more

    const WorldConfig* StaticData;
    std::vector<std::shared_ptr<LevelModel>> Levels;
    std::vector<std::shared_ptr<RestaurantModel>> Restaurants;
};
