/*
 * Lookups return null for each id and the recommended level is -1, so a caller has to test the
 * result before using it.
 */
#include "game/world/WorldModel.h"

#include "game/world/LevelModel.h"
#include "game/world/RestaurantModel.h"

void WorldModel::UpdateFromStorage() {}

LevelModel* WorldModel::GetLevelModel(int) const { return nullptr; }

RestaurantModel* WorldModel::GetRestaurantModelById(int) const { return nullptr; }

int WorldModel::GetRecommendedNextLevel() const { return -1; }

void WorldModel::CreatReunlockLevel(int) {}
