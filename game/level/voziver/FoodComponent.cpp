/*
 * Hands out one food, either without end or one portion at a time. Init decides which by setting
 * `limited`; a limited place starts empty, is filled by ShowLimitFood and is emptied again once
 * its portion was added to the chef's hands.
 */
#include "game/level/voziver/FoodComponent.h"

#include "engine/core/Node.h"
#include "game/config/MapConfigSet.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/voziver/DeskController.h"
#include "game/level/voziver/FoodHelper.h"
#include "game/level/voziver/GameHelper.h"

void FoodComponent::Init(const ::FoodRegionConfig& row, LevelCollection& context) {
    level = &context;
    FoodRegionConfig = &row;
    BaseAreaId = row.AreaId;
    const MapConfigSet& tables = *level->MapConfigSet;
    FoodConfig = tables.GetFoodConfigByFoodId(row.SupplyMaterial);
    bool made = std::ranges::any_of(tables.FormulaConfigs, [&](auto& formula) { return formula.OutPut == row.SupplyMaterial; });
    // Limited is what guests order as it is, and also food for further processing if some formula
    // makes it.
    limited = FoodConfig && (FoodHelper::CheckIsOrderFood(*FoodConfig) || (FoodHelper::CheckIfCanProcess(*FoodConfig) && made));
    // A limited place has an upgrade of its own; an unlimited one follows that of its food.
    int upgrade = limited ? GameHelper::GetAreaLevel(*level, BaseAreaId) : FoodHelper::GetFoodLevel(*level, row.SupplyMaterial);
    IsUnlock = FoodConfig && upgrade >= 0;
    Owner().SetActive(IsUnlock);
    level->DeskCtr->BindResponseArea(Owner().Name(), *this, IsUnlock ? upgrade : -1);
    if (!IsUnlock) return;
    look = FoodHelper::ShowLevel(Owner(), upgrade);
    Reset();
}

void FoodComponent::Reset() {
    // For an unlimited food this is true again after each reset, so it never runs out.
    full = !limited;
    if (look) look->SetActive(full);
}

Node* FoodComponent::GetAnchorNode() const { return limited && look ? look->Find("AnchorNode") : nullptr; }

bool FoodComponent::Precheck_OnBtnEvent() const { return IsUnlock && full && level->DeskCtr->Precheck_AddChildFoodToPlate(FoodConfig->Id); }

bool FoodComponent::OnBtnEvent() {
    if (!IsUnlock || !full) return false;
    return level->DeskCtr->AddChildFoodToPlate(FoodConfig->Id, [this] { Reset(); });
}

// IsUnlock is tested before FoodConfig is read, because a locked place may have none.
bool FoodComponent::CheckIsLimitFood(int foodId) const { return limited && IsUnlock && FoodConfig->Id == foodId; }

bool FoodComponent::IsLackLimitFood(int foodId) const { return CheckIsLimitFood(foodId) && !full; }

bool FoodComponent::ShowLimitFood(int foodId) {
    if (!IsLackLimitFood(foodId)) return false;
    full = true;
    FoodHelper::PlayFoodSound(*level, foodId);
    if (look) look->SetActive(true);
    return true;
}
