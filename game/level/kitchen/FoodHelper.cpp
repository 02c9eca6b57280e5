/*
 * Answers questions about foods from the config tables and pictures them with nodes. A food's
 * kinds are letters in its Type, and one food can have several. GetFoodLevel joins the level's
 * progress with the stored upgrades, and both prices and pictures build on it. Pictures come down
 * to ShowLevel, which picks one child per upgrade level, while ShowDish first decides which
 * ingredient nodes are on. Nothing is kept here between calls.
 */
#include "game/level/kitchen/FoodHelper.h"

#include "engine/core/Node.h"
#include "engine/sound/Sound.h"
#include "game/config/MapConfigSet.h"
#include "game/core/FindRow.h"
#include "game/core/TextUtils.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/session/GameCommonConst.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"

static bool IsKind(const FoodConfig& food, char letter) { return food.Type.find(letter) != std::string::npos; }

bool FoodHelper::CheckIsOrderFood(const FoodConfig& food) { return food.Servable == 1 && IsKind(food, 'f'); }
bool FoodHelper::CheckIfCanProvide(const FoodConfig& food) { return food.Servable == 1 && food.Type.find_first_of("efg") != std::string::npos; }
bool FoodHelper::CheckIfCanProcess(const FoodConfig& food) { return IsKind(food, 'b'); }
bool FoodHelper::CheckIfCanMerge(const FoodConfig& food) { return IsKind(food, 'c'); }
bool FoodHelper::CheckIsFoodScorched(const FoodConfig& food) { return IsKind(food, 'd'); }
bool FoodHelper::CheckIsMysticalFood(const FoodConfig& food) { return IsKind(food, 'h'); }
bool FoodHelper::CheckIsEmptyFood(const FoodConfig& food) { return IsKind(food, 'i'); }

// Compares ingredient ids and ignores how often each occurs: {1, 3} is part of {1, 2, 3}, {1, 4}
// is not. A food without an ingredient list matches only itself.
bool FoodHelper::CheckIsFoodPart(const FoodConfig& food, const FoodConfig& part) {
    if (food.Id == part.Id) return true;
    if (!food.Ingredients || !part.Ingredients) return false;
    return std::ranges::all_of(*part.Ingredients, [&](int each) { return std::ranges::find(*food.Ingredients, each) != food.Ingredients->end(); });
}

// Ingredients with a higher priority must be there first.
bool FoodHelper::CheckIfCanInsertChildFood(const FormulaConfig& formula, const std::vector<int>& there, int child) {
    // Ingredients and Priority belong together by index, so entries beyond the shorter list are
    // ignored. `at` stays at `count` if the child isn't in the formula.
    size_t count = std::min(formula.Ingredients.size(), formula.Priority.size()), at = count;
    for (size_t i = 0; i < count; ++i)
        if (formula.Ingredients[i] == child) at = i;
    if (at == count) return false;
    // With Ingredients {1, 2, 3} and Priority {2, 1, 1}, food 2 must wait for food 1 but not for
    // food 3, because equal priorities may come in either order.
    for (size_t i = 0; i < count; ++i)
        if (formula.Priority[i] > formula.Priority[at] && std::ranges::find(there, formula.Ingredients[i]) == there.end()) return false;
    return true;
}

bool FoodHelper::CheckFoodUnlock(const LevelCollection& level, int foodId) {
    const FoodConfig* food = level.MapConfigSet->GetFoodConfigByFoodId(foodId);
    return food && level.LevelId >= food->UnlockLevel;
}

int FoodHelper::GetFoodLevel(const LevelCollection& level, int foodId) {
    // Also -1 for an id that has no config row. An unlocked food without a stored upgrade counts
    // as level 0.
    if (!CheckFoodUnlock(level, foodId)) return -1;
    auto found = level.FoodLevels.find(foodId);
    return found == level.FoodLevels.end() ? 0 : found->second;
}

static int Price(const LevelCollection& level, int foodId, int depth) {
    const MapConfigSet& tables = *level.MapConfigSet;
    const FoodConfig* food = tables.GetFoodConfigByFoodId(foodId);
    // The depth limit ends the recursion if ingredients refer to each other in a circle; whatever
    // lies deeper adds nothing.
    if (!food || depth > 10) return 0;
    const FormulaConfig* formula = food->FormulaId > 0 ? tables.GetFormulaConfigById(food->FormulaId) : nullptr;
    // A dish with a formula costs the weighted sum of its parts. Parts at 10 and 5 with
    // PriceWeights {1, 2} make 10 * 1 + 5 * 2 = 20; a part without a weight counts once.
    if (formula && food->Ingredients && food->Ingredients->size() > 1) {
        int sum = 0;
        for (int part : *food->Ingredients) {
            auto at = static_cast<size_t>(std::ranges::find(formula->Ingredients, part) - formula->Ingredients.begin());
            sum += Price(level, part, depth + 1) * (at < formula->PriceWeights.size() ? formula->PriceWeights[at] : 1);
        }
        return sum;
    }
    if (food->Price.empty() && food->Ingredients && food->Ingredients->size() > 1) {     // costs as much as its main ingredient
        // The food's own FormulaId led to no formula if the code gets here, so one is looked up by
        // its output. Its first ingredient is the main one.
        const FormulaConfig* made = FindRow(tables.FormulaConfigs, foodId, &FormulaConfig::OutPut);
        return made && !made->Ingredients.empty() ? Price(level, made->Ingredients[0], depth + 1) : 0;
    }
    // On map 99 the first price holds whatever the upgrade, even for a locked food. Elsewhere a
    // locked food costs 0.
    int upgrade = level.IsMap99 ? 0 : FoodHelper::GetFoodLevel(level, foodId);
    if (upgrade < 0 || food->Price.empty()) return 0;
    // Upgrades beyond the list keep the last price: with {5, 7, 9}, upgrade 3 still costs 9.
    int price = food->Price[std::min(static_cast<size_t>(upgrade), food->Price.size() - 1)];
    // The bonus loses its fraction here. In a dish it is added to each part's price before the
    // weight multiplies it.
    return price + static_cast<int>(AdvertisingBuffManager::Instance().GetFoodPrice(foodId));
}

int FoodHelper::GetFoodPrice(const LevelCollection& level, int foodId) { return Price(level, foodId, 0); }

// ---- Pictures

Node* FoodHelper::ShowLevel(Node& root, int level) {
    Node* shown = nullptr;
    for (int i = 0; i <= GameCommonConst::C_MaxUpgradeLevel; ++i) {
        Node* look = root.Find(fmt::format("Level{}", i));
        if (!look) continue;
        look->SetActive(false);
        // The lowest child is taken in any case, then replaced by higher ones up to `level`. With
        // Level0 and Level2, level 1 shows Level0; with only Level2 and Level3, it shows Level2.
        if (i <= level || !shown) shown = look;
    }
    if (shown) shown->SetActive(true);
    return shown;
}

Node* FoodHelper::ShowLook(const LevelCollection& level, Node& root, int upgrade) {
    Node *normal = root.Find("Normal"), *ultra = root.Find("Ultra");
    // Without an "Ultra" child, "Normal" stays visible under the boost too.
    bool super = ultra && level.LevelResult->UseSuperCookBoost;
    if (ultra) ultra->SetActive(super);
    if (normal) normal->SetActive(!super);
    Node* shown = super ? ultra : normal;
    return shown ? ShowLevel(*shown, upgrade) : nullptr;
}

static bool IsStatic(const Node& node) { return node.Name().find("StaticSprites") != std::string::npos; }

void FoodHelper::ShowStaticSprites(const LevelCollection& level, const PlateRegionConfig* plate, Node& root) {
    int food = plate ? plate->StaticSpritesBindFood : 0;
    int area = plate ? plate->StaticSpritesBindArea : 0;
    for (Node* child : root.Children()) {
        if (!IsStatic(*child)) continue;
        child->SetActive(true);
        // A bound food takes precedence over a bound area. Without either, the sprites stay as
        // they are and are only switched on.
        if (food > 0 || area > 0) ShowLevel(*child, food > 0 ? GetFoodLevel(level, food) : GameHelper::GetAreaLevel(level, area));
    }
}

void FoodHelper::ShowDish(const LevelCollection& level, int foodId, Node& root, std::string FoodConfig::* hungPoint, const PlateRegionConfig* plate) {
    for (Node* part : root.Children()) {
        // Clears what an earlier dish left on, since the same node is used again for other dishes.
        // "layout" itself stays on because ingredient nodes may lie below it, but its children go
        // dark.
        part->SetActive(part->Name() == "layout");
        if (part->Active())
            for (Node* each : part->Children()) each->SetActive(false);
    }
    // Has to follow the loop above, which hides the static sprites as well.
    ShowStaticSprites(level, plate, root);
    std::vector<int> parts;                          // a food without added ingredients has a picture of its own
    const FoodConfig* dish = level.MapConfigSet->GetFoodConfigByFoodId(foodId);
    if (dish) parts = dish->Ingredients && dish->Ingredients->size() > 1 ? *dish->Ingredients : std::vector{foodId};
    for (int id : parts) {
        const FoodConfig* part = level.MapConfigSet->GetFoodConfigByFoodId(id);
        // Only parts that share the dish's prefab have their nodes in it. `dish` can't be null
        // here, since `parts` is empty without it.
        if (!part || part->OrderPrefab != dish->OrderPrefab) continue;
        for (std::string_view name : Split(part->*hungPoint, ',')) {
            Node* look = root.Find(name);
            if (!look) continue;
            look->SetActive(true);
            ShowLevel(*look, GetFoodLevel(level, id));
        }
    }
    // A missing ingredient may show another node in its place, the one that MutexHungPoint names.
    for (const FoodConfig& food : level.MapConfigSet->FoodConfigs) {
        // Has to run after the dish's own ingredients are shown: a node that is still hidden is
        // what marks an ingredient as missing.
        Node* part = food.MutexHungPoint.empty() ? nullptr : root.Find(food.*hungPoint);
        Node* other = part && !part->Active() ? root.Find(food.MutexHungPoint) : nullptr;
        if (!other) continue;
        other->SetActive(true);
        ShowLevel(*other, GetFoodLevel(level, food.Id));
    }
}

void FoodHelper::InitFoodNode(const LevelCollection& level, int foodId, Node& node) {
    if (Node* tick = node.Find("Checked")) tick->SetActive(false);
    const FoodConfig* food = level.MapConfigSet->GetFoodConfigByFoodId(foodId);
    Node* root = node.Find("Scale");
    if (!food || !root) return;
    root->SetActive(true);
    const std::vector<PlateRegionConfig>& plates = level.MapConfigSet->PlateRegionConfigs;
    // The first plate that supplies this food decides what the static sprites are bound to;
    // without one they are bound to nothing.
    auto plate = std::ranges::find_if(plates, [foodId](auto& row) {
        return std::ranges::find(row.SupplyMaterials, foodId) != row.SupplyMaterials.end();
    });
    if (food->Ingredients) ShowDish(level, foodId, *root, &FoodConfig::OrderHungPoint, plate == plates.end() ? nullptr : &*plate);
    else ShowLevel(*root, GetFoodLevel(level, foodId));
}

Node* FoodHelper::GenerateFlyFoodNodeFromPool(const LevelCollection& level, int foodId, Vec2 world) {
    const FoodConfig* food = level.MapConfigSet->GetFoodConfigByFoodId(foodId);
    Node* dish = food && !food->OrderPrefab.empty() ? GameItemPool::Instance().GetFlyFoodClone(food->OrderPrefab) : nullptr;
    if (!dish) return nullptr;
    dish->SetWorld(world);
    // Needed for every copy taken, because foods with the same OrderPrefab share copies and this
    // one may still picture another food.
    InitFoodNode(level, foodId, *dish);
    return dish;
}

void FoodHelper::PlayFoodSound(const LevelCollection& level, int foodId) {
    const FoodConfig* food = level.MapConfigSet->GetFoodConfigByFoodId(foodId);
    if (food && !food->Audio.empty()) Sound::Instance().PlayEffect(food->Audio);
}
