/*
 * Hands out no food or prefab clones; only the avatar clone is built, from a template. The init,
 * prewarm and preload calls do nothing, so GetAvatarClone does not depend on them.
 */
#include "game/level/voziver/GameItemPool.h"

#include "engine/ui/Template.h"
#include "game/ui/windows/UIRoot.h"

void GameItemPool::TryInit() {}

void GameItemPool::PrewarmAnimatorGame(int) {}

void GameItemPool::PreloadGame(LevelCollection&) {}

Node* GameItemPool::GetClone(GamePrefabEnum) { return nullptr; }

// For the avatar chef the template is Character/chef_shadow, made under the UI root. The figure is
// returned inactive, so the caller has to activate it, and may be null.
Node* GameItemPool::GetAvatarClone(const std::string& avatar) {
    Node* figure = Templates::Instance().Make("Character/" + avatar + "_shadow", &UIRoot::Instance().mRoot());
    if (figure) figure->SetActive(false);
    return figure;
}

Node* GameItemPool::GetFlyFoodClone(const std::string&) { return nullptr; }

void GameItemPool::HideAll() {}

void GameItemPool::PreloadOrderFood(LevelCollection&, Node&) {}

Node* GameItemPool::GetOrderFoodClone(LevelCollection&, Node&, const FoodConfig&) { return nullptr; }
