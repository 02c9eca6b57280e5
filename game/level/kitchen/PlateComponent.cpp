#include "game/level/kitchen/PlateComponent.h"

#include "engine/core/Clock.h"
#include "engine/motion/Tween.h"
#include "game/config/MapConfigSet.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/ui/EventDispatcher.h"

static bool Contains(const std::optional<std::vector<int>>& list, int id) { return list && std::ranges::find(*list, id) != list->end(); }

void PlateComponent::Init(const ::PlateRegionConfig& row, LevelCollection& context) {
    level = &context;
    PlateRegionConfig = &row;
    BaseAreaId = row.AreaId;
    PlateType = row.IsTrayDishFromCooker ? PlateComponentTypeEnum::E_ProcessByCook_ToOrder
                : row.IsCombinedRawFood  ? PlateComponentTypeEnum::E_CombinedRawFood_ToMachine
                                         : PlateComponentTypeEnum::E_Normal_ToOrder;
    int upgrade = GameHelper::GetAreaLevel(*level, BaseAreaId);
    IsUnlock = upgrade >= 0;
    Owner().SetActive(IsUnlock);
    level->DeskCtr->BindResponseArea(Owner().Name(), *this, upgrade);
    look = IsUnlock ? FoodHelper::ShowLevel(Owner(), upgrade) : nullptr;
    Reset();
}

Node* PlateComponent::GetAnchorNode() const { return look ? look->Find("AnchorNode") : nullptr; }

// ---- What goes together

std::vector<int> PlateComponent::PartsOf(int foodId) const {
    const FoodConfig* food = level->MapConfigSet->GetFoodConfigByFoodId(foodId);
    return food && food->Ingredients && food->Ingredients->size() > 1 ? *food->Ingredients : std::vector{foodId};
}

int PlateComponent::Combined(int current, int foodId) const {
    if (!Ready()) return 0;
    for (int part : PartsOf(foodId)) {               // a dish is added ingredient by ingredient, all or nothing
        current = CombinedWithOne(current, part);
        if (!current) return 0;
    }
    return current;
}

int PlateComponent::CombinedWithOne(int current, int part) const {
    const MapConfigSet& tables = *level->MapConfigSet;
    const FoodConfig* food = tables.GetFoodConfigByFoodId(part);
    if (!food || food->FoodHungPoint.empty()) return 0;
    auto parents = tables.GetParentFoodConfigsByChildId(part);
    if (!current) {
        auto begun = std::ranges::find_if(parents, [](const FoodConfig* dish) { return dish->Ingredients->size() == 1; });
        if (begun == parents.end() && !FoodHelper::CheckIfCanProvide(*food) && FoodHelper::CheckIfCanMerge(*food)) return 0;
        int result = begun == parents.end() ? part : (*begun)->Id;
        return std::ranges::find(PlateRegionConfig->SupplyMaterials, result) == PlateRegionConfig->SupplyMaterials.end() ? 0 : result;
    }
    const FoodConfig* there = tables.GetFoodConfigByFoodId(current);
    if (!there || !there->Ingredients || !FoodHelper::CheckIfCanMerge(*there) || Contains(there->Ingredients, part)) return 0;
    if (!GameGuideManager::Instance().CheckIfCanAddChildFood(BaseAreaId, part)) return 0;
    for (const FoodConfig* dish : parents) {
        const FormulaConfig* formula = tables.GetFormulaConfigById(dish->FormulaId);
        bool grows = std::ranges::all_of(*there->Ingredients, [&](int each) { return Contains(dish->Ingredients, each); });
        if (!formula || !grows || !FoodHelper::CheckFoodUnlock(*level, dish->Id)) continue;   // nobody would order it yet
        if (FoodHelper::CheckIfCanInsertChildFood(*formula, *there->Ingredients, part)) return dish->Id;
    }
    return 0;
}

bool PlateComponent::AddChildFood(int foodId, const BaseComponent* from) {
    int result = GetOutputFood(foodId);
    if (!result) return false;
    const std::vector<int> parts = PartsOf(foodId);
    int first = CurrentFoodId ? 0 : CombinedWithOne(0, parts[0]);    // only what comes onto an empty plate is heard
    Put(result);
    auto land = [this, first, isDish = parts.size() > 1] {
        Show();
        Land(isDish);
        if (first) FoodHelper::PlayFoodSound(*level, first);
    };
    Node* dish = look ? look->Find("Scale") : nullptr;
    if (from && dish && first) flying = Fly(from, *dish, GameHelper::GetAreaLevel(*level, BaseAreaId), land);
    if (flying) dish->SetActive(false);
    else land();
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::GetFood, .ParamId = result});
    return true;
}

void PlateComponent::Put(int foodId) {
    CurrentFoodId = foodId;
    Show();
}

void PlateComponent::Show() {
    if (flying) flying->Destroy();
    flying = {};
    if (!look) return;
    FoodHelper::ShowStaticSprites(*level, PlateRegionConfig, *look);
    Node* dish = look->Find("Scale");
    if (!dish) return;
    dish->SetActive(true);
    FoodHelper::ShowDish(*level, CurrentFoodId, *dish, &FoodConfig::FoodHungPoint, PlateRegionConfig);
}

void PlateComponent::Land(bool isDish) {
    Node* dish = look ? look->Find("Scale") : nullptr;
    if (!dish) return;
    double now = Clock::Instance().Time();
    bool again = now - std::exchange(lastHaveFoodTime, now) < 0.01;
    dish->SetScale({0.9f, 1.1f});
    if (isDish || again) {                           // several foods at once: the dish swells evenly
        auto swell = [dish](float size) { return Tween::Scale(*dish, size, 0.13f).Ease(Ease::InOutCubic); };
        Sequence().Append(swell(1.1f)).Append(swell(0.9f)).Append(swell(1));
        return;
    }
    Sequence()
        .Append(Tween::Scale(*dish, {1.1f, 0.9f}, 0.11f))
        .Append(Tween::Scale(*dish, {0.95f, 1.05f}, 0.11f))
        .Append(Tween::Scale(*dish, {1.05f, 0.95f}, 0.11f))
        .Append(Tween::Scale(*dish, 1, 0.11f));
}

// ---- When the chef has arrived

bool PlateComponent::OnBtnEvent() {
    MasterComponent* chef = MasterComponent::Instance();
    if (!Ready() || !chef) return false;
    if (chef->CurHandCount < 2) {
        for (PlateComponent* hand : chef->GetPlateComponents(CurrentFoodId ? "Default" : "Plate")) {
            PlateComponent& from = CurrentFoodId ? *this : *hand;
            PlateComponent& to = CurrentFoodId ? *hand : *this;
            if (!from.CurrentFoodId || !to.AddChildFood(from.CurrentFoodId)) continue;
            from.Reset();
            return true;
        }
        return false;
    }
    // Both hands are full, so one of them swaps food with this plate, or fills it if it is empty. A second tap uses the other hand.
    bool again = chef->CurComponent == this;
    std::vector<PlateComponent*> hands = chef->GetPlateComponents(again ? "Default" : "Plate");
    if (again) std::ranges::reverse(hands);
    for (PlateComponent* hand : hands) {
        int here = CurrentFoodId, there = hand->CurrentFoodId;
        if (!Accepts(there) || (here && !hand->Accepts(here))) continue;
        Reset();
        hand->Reset();
        AddChildFood(there);
        if (here) hand->AddChildFood(here);
        return true;
    }
    return false;
}

bool PlateComponent::OnDoubleClick(bool scale) {
    BaseComponent::OnDoubleClick(scale);
    return DropFood();
}

bool PlateComponent::DropFood() {
    int food = CurrentFoodId;
    const FoodConfig* row = level->MapConfigSet->GetFoodConfigByFoodId(food);
    if (!Ready() || !food || !row) return false;
    level->DeskCtr->Drop(food, *this, !FoodHelper::CheckIsMysticalFood(*row));
    return true;
}

void PlateComponent::OnRevive() {
    constexpr int perishable = 3;                    // a FoodType
    const FoodConfig* food = CurrentFoodId ? level->MapConfigSet->GetFoodConfigByFoodId(CurrentFoodId) : nullptr;
    // Throwing burnt food away might lose the level.
    if (food && (food->FoodType == perishable || FoodHelper::CheckIsFoodScorched(*food))) Reset();
}
