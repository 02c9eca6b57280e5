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
bool CheckIfCanProvide(const FoodConfig& food);                  // guests accept it
bool CheckIfCanProcess(const FoodConfig& food);                  // raw: a stove makes something of it
bool CheckIfCanMerge(const FoodConfig& food);                    // an ingredient, or a dish that more can be added to
bool CheckIsFoodScorched(const FoodConfig& food);
bool CheckIsMysticalFood(const FoodConfig& food);
bool CheckIsEmptyFood(const FoodConfig& food);
bool CheckIsFoodPart(const FoodConfig& food, const FoodConfig& part);    // also true if they are the same
bool CheckIfCanInsertChildFood(const FormulaConfig& formula, const std::vector<int>& there, int child);

// -- Pictures. Nodes that change with upgrades have the children "Level0" to "Level3".
Node* ShowLevel(Node& root, int level);                          // shows that child, else the next lower, else the lowest; null if none
// The same for kitchenware: below the child "Normal", or below "Ultra" while a boost keeps food from burning.
Node* ShowLook(const LevelCollection& level, Node& root, int upgrade);
// Shows the ingredients of a dish, by the nodes below `root` that `hungPoint` names: OrderHungPoint in an order, else FoodHungPoint.
void ShowDish(const LevelCollection& level, int foodId, Node& root, std::string FoodConfig::* hungPoint, const PlateRegionConfig* plate);
// Shows the "StaticSprites" directly below `root`, in the upgrade level of the food or area that the plate is bound to.
void ShowStaticSprites(const LevelCollection& level, const PlateRegionConfig* plate, Node& root);
void InitFoodNode(const LevelCollection& level, int foodId, Node& node);   // its picture in an order
Node* GenerateFlyFoodNodeFromPool(const LevelCollection& level, int foodId, Vec2 world);   // a hidden copy; null if there is none
void PlayFoodSound(const LevelCollection& level, int foodId);

}  // namespace FoodHelper
