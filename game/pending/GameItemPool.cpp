#include "game/level/voziver/GameItemPool.h"

void GameItemPool::TryInit() {}

void GameItemPool::PrewarmAnimatorGame(int) {}

void GameItemPool::PreloadGame(LevelCollection&) {}

Node* GameItemPool::GetClone(GamePrefabEnum) { return nullptr; }

Node* GameItemPool::GetAvatarClone(const std::string&) { return nullptr; }

Node* GameItemPool::GetFlyFoodClone(const std::string&) { return nullptr; }

void GameItemPool::HideAll() {}

void GameItemPool::PreloadOrderFood(LevelCollection&, Node&) {}

Node* GameItemPool::GetOrderFoodClone(LevelCollection&, Node&, const FoodConfig&) { return nullptr; }
