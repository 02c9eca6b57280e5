/*
 * Answers food queries with fixed values: level and price are 0, nothing is unlocked, and no food
 * counts as mystical, empty, scorched, processable or part of another.
 */
#include "game/level/voziver/FoodHelper.h"

namespace FoodHelper {

int GetFoodLevel(const LevelCollection&, int) { return 0; }

bool CheckFoodUnlock(const LevelCollection&, int) { return false; }

int GetFoodPrice(const LevelCollection&, int) { return 0; }

bool CheckIsMysticalFood(const FoodConfig&) { return false; }

bool CheckIsEmptyFood(const FoodConfig&) { return false; }

bool CheckIsFoodScorched(const FoodConfig&) { return false; }

bool CheckIfCanProcess(const FoodConfig&) { return false; }

bool CheckIsFoodPart(const FoodConfig&, const FoodConfig&) { return false; }

// Leaves the node untouched, so it keeps whatever look it had before.
void InitFoodNode(const LevelCollection&, int, Node&) {}

void PlayFoodSound(const LevelCollection&, int) {}

}  // namespace FoodHelper
