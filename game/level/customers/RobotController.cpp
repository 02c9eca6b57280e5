#include "game/level/customers/RobotController.h"

#include "engine/core/Node.h"
#include "engine/core/PerRun.h"
#include "game/config/MapConfigSet.h"
#include "game/core/DebugUtil.h"
#include "game/level/customers/Customer.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/voziver/CookComponent.h"
#include "game/level/voziver/DeskController.h"
#include "game/level/voziver/FoodComponent.h"
#include "game/level/voziver/FoodHelper.h"
#include "game/level/voziver/PlateComponent.h"

namespace {

constexpr int placesOfAGuest = 10;                   // in the keys of foodMergeLock
constexpr int foodRests = 10, plateRests = 5;        // thoughts

bool Contains(const std::vector<int>& list, int value) { return std::find(list.begin(), list.end(), value) != list.end(); }

template <class List, class Test>
auto FirstOf(const List& list, Test test) -> typename List::value_type {
    auto found = std::find_if(list.begin(), list.end(), test);
    return found == list.end() ? typename List::value_type{} : *found;
}

const std::vector<int>& PartsOf(const FoodConfig& food) {
    static const std::vector<int> none;
    return food.Ingredients ? *food.Ingredients : none;
}

// True while something locks it; each question makes that shorter.
bool Locked(std::map<int, int>& locks, int key) {
    auto lock = locks.find(key);
    if (lock == locks.end() || lock->second <= 0) return false;
    --lock->second;
    return true;
}

}  // namespace

bool CountDownTimer::Tick(float seconds) {
    time += seconds;
    if (time <= timeout) return false;
    time -= timeout;
    return true;
}

RobotController::Delays& RobotController::Speed() {
    static PerRun<Delays> delays;
    return *delays;
}

RobotController::RobotController() : thinkTimer(Speed().ThinkDelay), actionTimer(Speed().ActionDelay) {}

void RobotController::Init(LevelCollection& level) {
    lvCollection = &level;
    InitFoodsToPrepare();
    InitPrepareLimits();
    InitPrepareOutputMap();
    listens.push_back(GameEventDispatcher::Listen<CustomerOrderEvent>([this](const CustomerOrderEvent& event) { OnCustomerOrder(*event.Guest); }));
    listens.push_back(GameEventDispatcher::Listen<ProvideFoodEvent>([this](const ProvideFoodEvent& event) { OnCustomerProvideFood(event.FoodId, *event.Guest); }));
    listens.push_back(GameEventDispatcher::Listen<CustomerLeaveEvent>([this](const CustomerLeaveEvent& event) { OnCustomerLeave(*event.Guest); }));
}

void RobotController::Exit() { listens.clear(); }

// ---- What the kitchen can do

FoodComponent* RobotController::SourceOf(int foodId) const {
    return FirstOf(lvCollection->DeskCtr->FoodComponents, [&](const FoodComponent* source) { return source->IsUnlock && source->FoodConfig && source->FoodConfig->Id == foodId; });
}

void RobotController::InitFoodsToPrepare() {
    const MapConfigSet& map = *lvCollection->MapConfigSet;
    for (const FormulaConfig& formula : map.FormulaConfigs) {
        const FoodConfig* made = map.GetFoodConfigByFoodId(formula.OutPut);
        if (formula.Ingredients.size() > 2 || !made || FoodHelper::CheckIsFoodScorched(*made)) continue;
        PrepareStruct prepare;
        prepare.Input = formula.Ingredients.empty() ? formula.OutPut : formula.Ingredients.front();
        prepare.Output = formula.OutPut;
        if (prepare.Input == prepare.Output) {
            auto row = std::find_if(map.CookRegionConfigs.begin(), map.CookRegionConfigs.end(), [&](const CookRegionConfig& each) {
                return each.PhaseFormulaId1 == formula.Id && each.SupplyMaterial == prepare.Input;
            });
            if (row == map.CookRegionConfigs.end() || row->AutoStart != 0) continue;
            prepare.FoodComponent = FirstOf(lvCollection->DeskCtr->CookComponents, [&](const CookComponent* cook) { return cook->IsUnlock && cook->CookRegionConfig->AreaId == row->AreaId; });
        } else {
            prepare.FoodComponent = SourceOf(prepare.Input);
            auto boxed = std::find_if(map.FoodConfigs.begin(), map.FoodConfigs.end(), [&](const FoodConfig& food) {
                return PartsOf(food).size() == 2 && PartsOf(food)[1] == prepare.Output;
            });
            if (boxed != map.FoodConfigs.end()) {
                prepare.Box = PartsOf(*boxed)[0];
                prepare.Output = boxed->Id;
                prepare.BoxComponent = SourceOf(prepare.Box);
                if (!prepare.BoxComponent) continue;
            }
        }
        if (prepare.FoodComponent) foodsToPrepare.push_back(prepare);
    }
}

void RobotController::InitPrepareLimits() {
    const DeskController& desk = *lvCollection->DeskCtr;
    for (const PrepareStruct& prepare : foodsToPrepare) {
        int food = prepare.Box != 0 ? prepare.Box : prepare.Output;
        auto takes = [&](const PlateComponent* plate) { return plate->IsUnlock && Contains(plate->PlateRegionConfig->SupplyMaterials, food); };
        auto plates = std::count_if(desk.PlateComponents.begin(), desk.PlateComponents.end(), takes);
        prepareLimits[prepare.Input] = SourceOf(prepare.Output) ? 1 : static_cast<int>(plates);
    }
}

void RobotController::InitPrepareOutputMap() {
    for (const PrepareStruct& prepare : foodsToPrepare) {
        prepareOutputMap[prepare.Output] = prepare.Input;
        for (const FoodConfig& food : lvCollection->MapConfigSet->FoodConfigs) {
            const std::vector<int>& parts = PartsOf(food);
            bool builtOnIt = prepare.Box != 0 ? parts.size() > 1 && Contains(parts, prepare.Box) : !parts.empty() && parts.front() == prepare.Output;
            if (builtOnIt) prepareOutputMap[food.Id] = prepare.Input;
        }
    }
}

const RobotController::PrepareStruct* RobotController::PreparedFor(int foodId) const {
    auto input = prepareOutputMap.find(foodId);
    if (input == prepareOutputMap.end()) return nullptr;
    auto found = std::find_if(foodsToPrepare.begin(), foodsToPrepare.end(), [&](const PrepareStruct& prepare) { return prepare.Input == input->second; });
    return found == foodsToPrepare.end() ? nullptr : &*found;
}

// ---- What the guests want

void RobotController::Count(int foodId, int portions) {
    int& open = orderFoods[foodId];
    open = std::max(0, open + portions);
}

bool RobotController::Ordered(int foodId) const {
    auto open = orderFoods.find(foodId);
    return foodId != 0 && open != orderFoods.end() && open->second > 0;
}

void RobotController::OnCustomerOrder(Customer& customer) {
    if (auto before = orders.find(customer.CustomerIndex); before != orders.end())
        for (int food : before->second.Foods) Count(food, -1);
    std::vector<int> foods = customer.TimelineInfo.NewFoods;
    for (int food : foods) Count(food, 1);
    DebugUtil::Log("[robot] customer {} order {}", customer.CustomerIndex, fmt::join(foods, " "));
    orders[customer.CustomerIndex] = {std::move(foods), &customer};
}

void RobotController::OnCustomerProvideFood(int foodId, Customer& customer) {
    DebugUtil::Log("[robot] customer {} provide food {}", customer.CustomerIndex, foodId);
    if (auto input = prepareOutputMap.find(foodId); input != prepareOutputMap.end()) ++prepareLimits[input->second];
    auto order = orders.find(customer.CustomerIndex);
    if (order == orders.end()) return DebugUtil::LogError("[robot] provide customer {} when leave", customer.CustomerIndex);
    Count(foodId, -1);
    std::vector<int>& foods = order->second.Foods;
    auto place = std::find(foods.begin(), foods.end(), foodId);
    if (place == foods.end()) return;
    *place = 0;
    foodMergeLock.erase(customer.CustomerIndex * placesOfAGuest + static_cast<int>(place - foods.begin()));
}

void RobotController::OnCustomerLeave(Customer& customer) {
    DebugUtil::Log("[robot] customer {} leave progress {}", customer.CustomerIndex, customer.CurrentProcess);
    auto order = orders.find(customer.CustomerIndex);
    if (order == orders.end()) return DebugUtil::LogError("[robot] customer leave twice {}", customer.CustomerIndex);
    for (int food : order->second.Foods) Count(food, -1);
    orders.erase(order);
}

// ---- Thinking and tapping

void RobotController::Tick(float seconds) {
    if (!Running) return;
    if (thinkTimer.Tick(seconds)) Think();
    if (actionTimer.Tick(seconds)) Act();
}

void RobotController::Think() { Merge() || Provide() || CollectOrThrow() || Prepare(); }

bool RobotController::Merge() {
    std::vector<OrderStruct*> urgent;
    for (auto& [index, order] : orders) urgent.push_back(&order);
    std::stable_sort(urgent.begin(), urgent.end(), [](const OrderStruct* a, const OrderStruct* b) { return a->Customer->CurrentProcess < b->Customer->CurrentProcess; });
    for (const OrderStruct* order : urgent) {
        for (size_t i = 0; i < order->Foods.size(); ++i) {
            int key = order->Customer->CustomerIndex * placesOfAGuest + static_cast<int>(i);
            if (order->Foods[i] == 0 || Locked(foodMergeLock, key) || !TryMergeFood(order->Foods[i])) continue;
            foodMergeLock[key] = foodRests;
            DebugUtil::Log("[robot] merge food {}", order->Foods[i]);
            return true;
        }
    }
    return false;
}

// Puts on a plate that holds the dish's beginning what the dish still lacks.
bool RobotController::TryMergeFood(int foodId) {
    const MapConfigSet& map = *lvCollection->MapConfigSet;
    const FoodConfig* food = map.GetFoodConfigByFoodId(foodId);
    const PrepareStruct* prepare = PreparedFor(foodId);
    if (!food || !prepare || !map.GetFormulaConfigById(food->FormulaId) || PartsOf(*food).size() < 2) return false;
    PlateComponent* plate = FirstOf(lvCollection->DeskCtr->PlateComponents, [&](const PlateComponent* each) { return each->IsUnlock && each->CurrentFoodId == prepare->Output; });
    if (!plate || Locked(plateMergeLock, plate->PlateRegionConfig->AreaId)) return false;

    std::vector<FoodComponent*> sources;
    for (size_t i = prepare->Box != 0 ? 2 : 1; i < PartsOf(*food).size(); ++i) {
        FoodComponent* source = SourceOf(PartsOf(*food)[i]);
        if (!source || (source->FoodRegionConfig->Limit != -1 && !source->Owner().ActiveInTree())) return false;
        sources.push_back(source);
    }
    for (FoodComponent* source : sources) {
        auto limit = prepareLimits.find(source->FoodConfig->Id);
        if (source->FoodRegionConfig->Limit != -1 && limit != prepareLimits.end()) ++limit->second;
        Plan(source);
    }
    plateMergeLock[plate->PlateRegionConfig->AreaId] = plateRests;
    return true;
}

bool RobotController::Provide() {
    const DeskController& desk = *lvCollection->DeskCtr;
    BaseComponent* from = FirstOf(desk.FoodComponents, [&](const FoodComponent* source) {
        return source->IsUnlock && source->Owner().ActiveInTree() && source->FoodConfig && Ordered(source->FoodConfig->Id);
    });
    if (!from) from = FirstOf(desk.CookComponents, [&](const CookComponent* cook) {
        return cook->IsUnlock && cook->CurrentFoodConfig && Ordered(cook->CurrentFoodConfig->Id) && cook->Precheck_OnBtnClick() && cook->Precheck_OnBtnEvent();
    });
    if (!from) {
        PlateComponent* plate = FirstOf(desk.PlateComponents, [&](const PlateComponent* each) { return each->IsUnlock && Ordered(each->CurrentFoodId); });
        if (plate) plateMergeLock.erase(plate->PlateRegionConfig->AreaId);
        from = plate;
    }
    if (from) Plan(from);
    return from != nullptr;
}

bool RobotController::CollectOrThrow() {
    CookComponent* done = FirstOf(lvCollection->DeskCtr->CookComponents, [](const CookComponent* cook) {
        return cook->IsProcessRawMachine() && cook->IsUnlock && !cook->IsIdle() && !cook->IsWork();
    });
    if (done) Plan(done, done->IsOverCooked);
    return done != nullptr;
}

bool RobotController::Prepare() {
    for (const PrepareStruct& prepare : foodsToPrepare) {
        int& limit = prepareLimits[prepare.Input];
        if (limit <= 0) continue;
        --limit;
        Plan(prepare.FoodComponent);
        if (prepare.BoxComponent) Plan(prepare.BoxComponent);
        return true;
    }
    return false;
}

void RobotController::Act() {
    if (actions.empty()) return;
    RobotAction action = actions.front();
    actions.pop_front();
    if (!action.component->OnBtnClick(false) && action.throwAway) action.component->OnDoubleClick(false);
}
