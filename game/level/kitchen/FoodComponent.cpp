/*
 * Runs one pick-up place of the kitchen, which is either endless or filled by a machine. Init
 * settles which of the two it is, and from then on `full` and `flying` carry the state.
 * ShowLimitFood fills an empty place and starts the flight, a tap hands the food to the chef, and
 * Reset then empties a machine's place again but leaves an endless one full.
 */
#include "game/level/kitchen/FoodComponent.h"

#include "engine/core/Node.h"
#include "game/config/MapConfigSet.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/session/LevelCollection.h"

void FoodComponent::Init(const ::FoodRegionConfig& row, LevelCollection& context) {
    level = &context;
    FoodRegionConfig = &row;
    BaseAreaId = row.AreaId;
    const MapConfigSet& tables = *level->MapConfigSet;
    FoodConfig = tables.GetFoodConfigByFoodId(row.SupplyMaterial);
    bool made = std::ranges::any_of(tables.FormulaConfigs, [&](auto& formula) { return formula.OutPut == row.SupplyMaterial; });
    // Food that guests order comes from a machine, and so does raw food that some formula puts
    // out. Raw food without such a formula is endless.
    limited = FoodConfig && (FoodHelper::CheckIsOrderFood(*FoodConfig) || (FoodHelper::CheckIfCanProcess(*FoodConfig) && made));
    // A machine's place goes by the upgrade of its area, an endless one by that of its food; -1
    // locks either.
    int upgrade = limited ? GameHelper::GetAreaLevel(*level, BaseAreaId) : FoodHelper::GetFoodLevel(*level, row.SupplyMaterial);
    IsUnlock = FoodConfig && upgrade >= 0;
    Owner().SetActive(IsUnlock);
    level->DeskCtr->BindResponseArea(Owner().Name(), *this, IsUnlock ? upgrade : -1);
    if (!IsUnlock) return;
    look = FoodHelper::ShowLevel(Owner(), upgrade);
    if (Node* food = look ? look->Find("food") : nullptr) {
        food->SetActive(true);
        if (limited) FoodHelper::ShowLevel(*food, FoodHelper::GetFoodLevel(*level, row.SupplyMaterial));
    }
    Reset();
}

void FoodComponent::Reset() {
    full = !limited;
    Show();
}

void FoodComponent::Show() {
    if (flying) flying->Destroy();
    flying = {};
    if (look) look->SetActive(full);
}

Node* FoodComponent::GetAnchorNode() const { return limited && look ? look->Find("AnchorNode") : nullptr; }

bool FoodComponent::HasFood(int foodId) const { return IsUnlock && FoodConfig->Id == foodId; }

bool FoodComponent::Precheck_OnBtnEvent() const {
    return IsUnlock && full && !flying && level->DeskCtr->Precheck_AddChildFoodToPlate(FoodConfig->Id);
}

bool FoodComponent::OnBtnEvent() {
    if (!IsUnlock || !full || flying) return false;
    return level->DeskCtr->AddChildFoodToPlate(FoodConfig->Id, [this] { Reset(); });
}

bool FoodComponent::CheckIsLimitFood(int foodId) const { return limited && IsUnlock && FoodConfig->Id == foodId; }

bool FoodComponent::IsLackLimitFood(int foodId) const { return CheckIsLimitFood(foodId) && !full; }

bool FoodComponent::ShowLimitFood(int foodId, const BaseComponent& from) {
    if (!IsLackLimitFood(foodId)) return false;
    // Set before the food lands, so that no second portion is sent here meanwhile; `flying` keeps
    // taps out until then.
    full = true;
    auto land = [this, foodId] {
        FoodHelper::PlayFoodSound(*level, foodId);
        Show();
    };
    if (look) flying = Fly(&from, *look, GameHelper::GetAreaLevel(*level, BaseAreaId), land);
    if (!flying) land();
    return true;
}
