// What foods are, what they cost and how they look.
#pragma once

class LevelCollection;
class Node;
struct FoodConfig;

namespace FoodHelper {

int GetFoodLevel(const LevelCollection& level, int foodId);      // its upgrade level; -1 = locked
bool CheckFoodUnlock(const LevelCollection& level, int foodId);
int GetFoodPrice(const LevelCollection& level, int foodId);
bool CheckIsMysticalFood(const FoodConfig& food);
bool CheckIsEmptyFood(const FoodConfig& food);
bool CheckIsFoodScorched(const FoodConfig& food);
bool CheckIfCanProcess(const FoodConfig& food);                  // raw: a stove makes something of it
bool CheckIsFoodPart(const FoodConfig& food, const FoodConfig& part);    // or the same
void InitFoodNode(const LevelCollection& level, int foodId, Node& node);   // its picture in an order
void PlayFoodSound(const LevelCollection& level, int foodId);

}  // namespace FoodHelper
