// What foods are, what they cost and how they look.
#pragma once

#include "engine/core/Geometry.h"

#include <string>
#include <vector>

class LevelCollection;
class Node;
struct FoodConfig;
struct FormulaConfig;
struct PlateRegionConfig;

namespace FoodHelper {

int GetFoodLevel(const LevelCollection& level, int foodId);      // its upgrade level; -1 = locked
bool CheckFoodUnlock(const LevelCollection& level, int foodId);
int GetFoodPrice(const LevelCollection& level, int foodId);

bool CheckIsOrderFood(const FoodConfig& food);                   // guests ask for it
bool CheckIfCanProvide(const FoodConfig& food);                  // they take it
bool CheckIfCanProcess(const FoodConfig& food);                  // raw: a stove makes something of it
bool CheckIfCanMerge(const FoodConfig& food);                    // a part, or a dish that takes more of them
bool CheckIsFoodScorched(const FoodConfig& food);
bool CheckIsMysticalFood(const FoodConfig& food);
bool CheckIsEmptyFood(const FoodConfig& food);
bool CheckIsFoodPart(const FoodConfig& food, const FoodConfig& part);    // or the same
bool CheckIfCanInsertChildFood(const FormulaConfig& formula, const std::vector<int>& there, int child);

// -- Pictures. What changes with its upgrades has the children "Level0" to "Level3".
Node* ShowLevel(Node& root, int level);                          // shows one, or the last below it; null when it has none
// The same for a kitchenware, which may look different below "Ultra" than below "Normal" while a boost keeps food from burning.
Node* ShowLook(const LevelCollection& level, Node& root, int upgrade);
// Shows the parts of a dish below `root`, each by the node that `FoodHungPoint` names, or in an order by `OrderHungPoint`.
void ShowDish(const LevelCollection& level, int foodId, Node& root, std::string FoodConfig::* hungPoint, const PlateRegionConfig* plate);
// The "StaticSprites" right below `root`, which look as the upgrades of what the plate is bound to.
void ShowStaticSprites(const LevelCollection& level, const PlateRegionConfig* plate, Node& root);
void InitFoodNode(const LevelCollection& level, int foodId, Node& node);   // its picture in an order
Node* GenerateFlyFoodNodeFromPool(const LevelCollection& level, int foodId, Vec2 world);   // the same to let it fly: hidden; null: none
void PlayFoodSound(const LevelCollection& level, int foodId);

}  // namespace FoodHelper
