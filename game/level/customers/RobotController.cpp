#include "game/level/customers/RobotController.h"

#include "engine/core/Node.h"
#include "engine/core/Random.h"
#include "game/config/LevelTables.h"
#include "game/config/MapConfigSet.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/kitchen/CookComponent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/FoodComponent.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelGoals.h"

static bool Has(const std::vector<int>& list, int value) { return std::ranges::find(list, value) != list.end(); }

static bool Done(const CookComponent& cook) { return cook.IsUnlock && !cook.IsIdle() && !cook.IsWork(); }
static bool Free(const CookComponent& cook) { return cook.IsUnlock && cook.IsIdle() && !cook.Blocked(); }

void RobotController::Tick(float seconds) {
    MasterComponent* chef = MasterComponent::Instance();
    if (!Running || !chef || !lvCollection.DeskCtr) return;
    sinceLook += seconds;
    sinceTap += seconds;
    now += seconds;
    desk = lvCollection.DeskCtr.Get();
    Watch();
    if (sinceLook < ThinkDelay || sinceTap < ActionDelay || !chef->IsIdle()) return;
    sinceLook = 0;
    hands = chef->GetPlateComponents("Default");
    Look();
    BaseComponent* place = Think();
    if (place) sinceTap = 0;
    float luck = Random::Instance().Between(0.0f, 1.0f);
    if (place && luck >= MissShare) (luck < MissShare + WrongTapShare ? MistakenPlace() : place)->OnBtnClick(false);
}

void RobotController::Watch() {
    if (LateNoticeShare <= 0) return;
    for (const CookComponent* cook : desk->CookComponents) {
        if (!Done(*cook) || !cook->IsProcessRawMachine()) {
            noticed.erase(cook);
        } else if (!noticed.contains(cook)) {
            bool late = Random::Instance().Between(0.0f, 1.0f) < LateNoticeShare;
            noticed[cook] = now + (late ? Random::Instance().Between(3.0f, 9.0f) : 0);
        }
    }
}

bool RobotController::HasNoticed(const CookComponent& cook) const {
    auto found = noticed.find(&cook);
    return Done(cook) && (found == noticed.end() || found->second <= now);
}

// The bin lies apart, so nobody hits it by mistake.
BaseComponent* RobotController::MistakenPlace() const {
    std::vector<BaseComponent*> places(desk->TableComponents.begin(), desk->TableComponents.end());
    auto add = [&places](const auto& list) {
        for (auto* place : list)
            if (place->IsUnlock) places.push_back(place);
    };
    add(desk->FoodComponents);
    add(desk->CookComponents);
    add(desk->PlateComponents);
    return places[static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(places.size())))];
}

BaseComponent* RobotController::Think() {
    for (auto step : {&RobotController::Rescue, &RobotController::CollectGold, &RobotController::Provide, &RobotController::Merge,
                      &RobotController::CookOrThrow, &RobotController::Take, &RobotController::Prepare, &RobotController::PutDown})
        if (BaseComponent* place = (this->*step)()) return place;
    return nullptr;
}

void RobotController::Look() {
    wishes.clear();
    full.clear();
    for (PlateComponent* hand : hands)
        if (hand->CurrentFoodId) full.push_back(hand);
    for (const std::shared_ptr<Customer>& guest : lvCollection.CustomerMgr->CustomerBornList)
        if (guest->CanProvideFood())
            for (int index = 0; const FoodConfig* food : guest->OrderController->GetDemandFoods()) {
                while (Has(guest->OrderController->FrozenOrderFoodIndexList, index)) ++index;
                if (Knows(*guest, index++)) wishes.push_back({guest.get(), food});
            }
    std::ranges::stable_sort(wishes, {}, [](const Wish& wish) { return wish.Customer->PatientTime; });
}

bool RobotController::Knows(const ::Customer& guest, int index) const {
    const Node* dish = guest.OrderController->GetFoodNodeByIndex(index);
    if (!dish || dish->Active()) return true;
    if (guest.CustomerTypeConfig->CustomerId == CustomerTypeEnum::E_Tangled) return false;
    return static_cast<float>((guest.CustomerIndex * 37 + index * 61 + 17) % 100) >= ForgottenShare * 100;
}

// ---- What foods are made of

const FoodConfig* RobotController::Food(int foodId) const { return lvCollection.MapConfigSet->GetFoodConfigByFoodId(foodId); }

const std::vector<int>& RobotController::Parts(const FoodConfig& food) const {
    static const std::vector<int> none;
    return food.Ingredients ? *food.Ingredients : none;
}

bool RobotController::Contains(int foodId, int part) const {
    const FoodConfig* food = Food(foodId);
    return food && (foodId == part || Has(Parts(*food), part));
}

bool RobotController::Wanted(int foodId) const {
    const FoodConfig* food = Food(foodId);
    return food && std::ranges::any_of(wishes, [&](const Wish& wish) {
        return wish.food->Id == foodId || Has(Parts(*wish.food), foodId) ||
               (!Parts(*food).empty() && std::ranges::all_of(Parts(*food), [&](int part) { return Has(Parts(*wish.food), part); }));
    });
}

BaseComponent* RobotController::SourceOf(int foodId) const {
    for (FoodComponent* source : desk->FoodComponents)
        if (source->IsUnlock && source->FoodConfig && source->FoodConfig->Id == foodId && source->Owner().ActiveInTree()) return source;
    return nullptr;
}

const FoodConfig* RobotController::RawOf(int foodId) const {
    for (const FormulaConfig& formula : lvCollection.MapConfigSet->FormulaConfigs)
        if (formula.OutPut == foodId && formula.Ingredients.size() == 1 && SourceOf(formula.Ingredients[0])) return Food(formula.Ingredients[0]);
    return nullptr;
}

int RobotController::CountOf(int part, bool withRaw) const {
    const FoodConfig* raw = withRaw ? RawOf(part) : nullptr;
    auto holds = [&](const PlateComponent* plate) { return Contains(plate->CurrentFoodId, part) || (raw && plate->CurrentFoodId == raw->Id); };
    auto lies = [&](const PlateComponent* plate) { return Contains(plate->CurrentFoodId, part); };   // raw food on plates is never used
    auto cooks = [&](const CookComponent* cook) {
        int food = cook->GetCurrentFoodId();
        return cook->IsUnlock && !cook->IsIdle() && (food == part || (raw && food == raw->Id));
    };
    return static_cast<int>(std::ranges::count_if(hands, holds) + std::ranges::count_if(desk->PlateComponents, lies) +
                            std::ranges::count_if(desk->CookComponents, cooks));
}

bool RobotController::Lacks(int part) const {
    auto wants = [part](const Wish& wish) { return wish.food->Id == part || (wish.food->Ingredients && Has(*wish.food->Ingredients, part)); };
    auto cooks = [part](const CookComponent* cook) { return cook->IsWork() && cook->GetOutputFood(cook->GetCurrentFoodId()) == part; };
    return std::ranges::count_if(wishes, wants) > CountOf(part, false) + std::ranges::count_if(desk->CookComponents, cooks);
}

// ---- What to do next

// Takes finished food off a stove even if nobody wants it yet: two dishes may then go out in one walk.
BaseComponent* RobotController::Rescue() const {
    if (full.size() == hands.size()) return nullptr;
    for (CookComponent* cook : desk->CookComponents)
        if (HasNoticed(*cook) && cook->IsProcessRawMachine()) return cook;
    return nullptr;
}

BaseComponent* RobotController::CollectGold() const {
    for (TableComponent* table : desk->TableComponents)
        if (table->DishgoldValue + table->TipValue > 0) return table;
    return nullptr;
}

BaseComponent* RobotController::Provide() const {
    for (const Wish& wish : wishes)
        for (PlateComponent* hand : full)
            if (hand->CurrentFoodId == wish.food->Id) return wish.Customer->TableComponent.Get();
    return nullptr;
}

BaseComponent* RobotController::Merge() const {
    for (const Wish& wish : wishes) {
        for (PlateComponent* hand : full) {
            const FoodConfig* dish = Food(hand->CurrentFoodId);
            if (!dish || Parts(*dish).empty() || !std::ranges::all_of(Parts(*dish), [&](int part) { return Has(Parts(*wish.food), part); })) continue;
            for (int part : Parts(*wish.food))
                if (BaseComponent* source = SourceOf(part); source && !Has(Parts(*dish), part) && hand->GetOutputFood(part)) return source;
        }
    }
    return nullptr;
}

BaseComponent* RobotController::CookOrThrow() const {
    for (PlateComponent* hand : full) {
        const FoodConfig* food = Food(hand->CurrentFoodId);
        if (food && FoodHelper::CheckIsFoodScorched(*food)) return desk->DustbinComponent;
        std::vector<CookComponent*> free;            // each may make something different: prefer what is needed first
        for (CookComponent* cook : desk->CookComponents)
            if (Free(*cook) && cook->GetOutputFood(hand->CurrentFoodId) > 0) free.push_back(cook);
        for (const Wish& wish : wishes)
            for (CookComponent* cook : free)
                if (int made = cook->GetOutputFood(hand->CurrentFoodId); Contains(wish.food->Id, made) && Lacks(made)) return cook;
        if (!free.empty()) return free.front();
    }
    return nullptr;
}

BaseComponent* RobotController::Take() const {
    if (full.size() == hands.size()) return nullptr;
    for (const Wish& wish : wishes) {
        auto helps = [&](int food) { return food == wish.food->Id || (food && Has(Parts(*wish.food), food)); };
        for (CookComponent* cook : desk->CookComponents)
            if (HasNoticed(*cook) && helps(cook->GetCurrentFoodId())) return cook;
        for (FoodComponent* source : desk->FoodComponents)
            if (source->CheckIsLimitFood(wish.food->Id) && source->Precheck_OnBtnEvent()) return source;
        for (PlateComponent* plate : desk->PlateComponents)
            if (plate->IsUnlock && plate->CurrentFoodId && Wanted(plate->CurrentFoodId)) return plate;
    }
    return nullptr;
}

BaseComponent* RobotController::Prepare() const {
    if (full.size() == hands.size()) return nullptr;
    std::map<int, int> needed;
    for (const Wish& wish : wishes) {
        std::vector<int> parts = Parts(*wish.food);
        if (parts.empty()) parts = {wish.food->Id};
        for (int part : parts) {
            const FoodConfig* raw = SourceOf(part) ? nullptr : RawOf(part);
            if (!raw || ++needed[part] <= CountOf(part)) continue;
            for (CookComponent* cook : desk->CookComponents)
                if (Free(*cook) && cook->GetOutputFood(raw->Id) == part) return SourceOf(raw->Id);
        }
    }
    return nullptr;
}

BaseComponent* RobotController::PutDown() const {
    if (full.size() < hands.size()) return nullptr;
    for (PlateComponent* plate : desk->PlateComponents)
        if (plate->IsUnlock && !plate->CurrentFoodId) return plate;
    bool mayThrow = !IsLostBy(lvCollection.CopyConfig->LevelFailType, GameFailedTypeEnum::E_Drop);
    bool useless = std::ranges::none_of(full, [this](const PlateComponent* hand) { return Wanted(hand->CurrentFoodId); });
    return mayThrow && useless ? desk->DustbinComponent : nullptr;
}
