#include "game/level/roles/MasterComponent.h"

#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "engine/core/PerRun.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/MapConfigSet.h"
#include "game/core/FindRow.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/roles/HelperManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/ui/UiUtils.h"

static PerRun<Ref<MasterComponent>> chef;
static constexpr Vec2 ducked{0, -260};               // where the worktop hides the chef

MasterComponent* MasterComponent::Instance() { return chef->Get(); }

void MasterComponent::Created() {
    *chef = this;
    ::Role* player = RoleManager::Instance().mainRole();
    Node* figure = player ? player->Figure() : nullptr;
    if (figure) RoleManager::Instance().SetMount(Model());
    else figure = Templates::Instance().Make("Character/littlegirl", Model());
    SetSkeletonFigure(figure ? figure->GetBelow<Figure>() : nullptr);
}

void MasterComponent::Destroyed() { ReleaseFigure(); }

void MasterComponent::ReleaseFigure() {
    if (!SkeletonFigure) return;
    PlayAction("idle", 0);
    SetSkeletonFigure(nullptr);
    if (RoleManager::Instance().mainRole()) RoleManager::Instance().SetMount(nullptr, true);
    *chef = {};
}

void MasterComponent::Init(LevelCollection& context, Node& moveZone, const std::map<std::string, Node*>& seats) {
    level = &context;
    InitMoveZone(moveZone, seats);
    Reset();
    ResetPosition();
    isForceLeft = !level->IsMap99;
}

// ---- In the dining hall

void MasterComponent::MoveFigureTo(Node* place) {
    if (!place || !SkeletonFigure) return;
    if (RoleManager::Instance().mainRole()) RoleManager::Instance().SetMount(place);
    else place->AddChild(SkeletonFigure->Owner());
}

void MasterComponent::GoToHall() {
    Node* restaurant = level->DeskCtr ? level->DeskCtr->Owner().Parent() : nullptr;
    host = restaurant ? restaurant->Find("GameOut/Host") : nullptr;
    if (!host) return;
    MoveFigureTo(host->Find("Model"));
    host->SetActive(true);
    restAction = "serve";
    PlayAction(restAction, 0);
}

void MasterComponent::PlayInHall(const std::string& action, bool once) {
    if (action == "idle") PlayAction(restAction, 0);
    else if (once) PlayActionOnce(action, 0);
    else PlayAction(action, 0);
}

void MasterComponent::GoToKitchen() {
    if (Node* model = Model()) Tweens::Of(*model).Complete();   // the chef may still be leaving
    if (!host) return;
    StopTalk();
    MoveFigureTo(Model());
    if (Node* model = Model()) {                     // the chef rises from behind the worktop
        model->SetLocal(ducked);
        Tween::Move(*model, {}, 0.3f).Ease(Ease::OutBack);
    }
    host->SetActive(false);
    host = nullptr;
    restAction = "idle";
    PlayAction(restAction, 0);
}

void MasterComponent::LeaveKitchen() {
    Node* model = Model();
    if (!model) return GoToHall();
    Tween::Move(*model, ducked, 0.2f).Ease(Ease::InQuad).OnComplete([this, model] {
        model->SetLocal({});
        GoToHall();
    });
}

Vec2 MasterComponent::PositionOnScreen() const {
    const Screen& screen = Screen::Instance();
    return SkeletonFigure ? screen.FromNode(SkeletonFigure->Owner(), SkeletonFigure->Bounds().Center()) : screen.Size() / 2;
}

// ---- Hands and tasks

void MasterComponent::InitPlate(int id, PlateComponent& plate) {
    Node* hand = id >= 1 && id <= 2 ? Hand(id) : nullptr;
    if (!hand) return Log::Error("{} has no hand {}", Owner().Path(), id);
    plateComponents[id - 1] = plate;
    hand->AddChild(plate.Owner());
    plate.Owner().SetActive(false);
}

Node* MasterComponent::Hand(int id) const { return Owner().Find(fmt::format("Hand{}", id)); }

void MasterComponent::AddTask(BaseComponent& place, std::function<void()> reached) {
    RoleComponent::AddTask(place, std::move(reached));
    size_t mark = static_cast<size_t>(place.MarkCount++);
    if (mark < place.MarkList.size() && place.MarkList[mark]) place.MarkList[mark]->SetActive(true);
}

void MasterComponent::HandleTask(Task task, bool reached) {
    Ref<BaseComponent> place = task.place;
    if (!place) return;
    size_t mark = static_cast<size_t>(--place->MarkCount);
    if (mark < place->MarkList.size() && place->MarkList[mark]) place->MarkList[mark]->SetActive(false);
    if (level && level->SceneFsmGame && level->SceneFsmGame->IsGameEnd()) reached = false;   // the last task may have ended it
    bool done = reached && place->Precheck_OnBtnEvent() && place->OnBtnEvent();
    if (reached && place) place->Nod();              // even if there was nothing to do
    if (done && place) {
        place->Focus();
        RefreshHands();
        HelperManager::Instance().AddTask(*place);
    }
    RoleComponent::HandleTask(std::move(task), reached);
}

void MasterComponent::Reset() {
    for (Ref<PlateComponent>& plate : plateComponents)
        if (plate) plate->Reset();
    RoleComponent::Reset();
}

void MasterComponent::OnRevive() {
    for (Ref<PlateComponent>& plate : plateComponents)
        if (plate) plate->OnRevive();
    RefreshHands();
}

// ---- Hands

void MasterComponent::RefreshHands() {
    auto& [first, second] = plateComponents;
    if (!first || !second) return;
    if (first->CurrentFoodId && !second->CurrentFoodId && second->AddChildFood(first->CurrentFoodId)) first->Reset();
    int count = 0;
    for (Ref<PlateComponent>& plate : plateComponents) {
        plate->Owner().SetActive(plate->CurrentFoodId != 0);
        count += plate->CurrentFoodId != 0;
    }
    PlayAction(curAction, count);
}

// When the figure turns, the plates change hands.
void MasterComponent::AdjustHands() {
    bool turned = FacesRight();
    for (int i = 0; i < 2; ++i) {
        Node* hand = Hand(turned ? 2 - i : i + 1);
        PlateComponent* plate = plateComponents[i].Get();
        if (hand && plate && plate->Owner().Parent() != hand) hand->AddChild(plate->Owner());
    }
}

std::vector<PlateComponent*> MasterComponent::GetPlateComponents(const std::string& move, int foodId, BaseComponent* place) const {
    PlateComponent *first = plateComponents[0].Get(), *second = plateComponents[1].Get();
    if (!first || !second) return {};
    std::vector<PlateComponent*> hands{first, second};
    if (!first->CurrentFoodId || !second->CurrentFoodId) return hands;
    const HandtrayWeightConfig* row = FindRow(level->MapConfigSet->handtrayWeight, move, &HandtrayWeightConfig::Name);
    if (!row) return hands;

    std::vector<Customer*> hungry = HungryGuests();
    auto weight = [&](int food) { return GetWeight(food, *row, hungry); };
    int64_t own = weight(first->CurrentFoodId) - weight(second->CurrentFoodId);
    if (!foodId && !place) {
        if (own < 0) std::swap(hands[0], hands[1]);
        return hands;
    }
    auto output = [&](PlateComponent& hand) { return place ? place->GetOutputFood(hand.CurrentFoodId) : hand.GetOutputFood(foodId); };
    int made = output(*first), madeBySecond = output(*second);
    if (made <= 0 || madeBySecond <= 0) return hands;
    int64_t gain = weight(madeBySecond) - weight(made);
    if (gain > 0 || (gain == 0 && own > 0)) std::swap(hands[0], hands[1]);
    return hands;
}

std::vector<Customer*> MasterComponent::HungryGuests() const {
    std::vector<Customer*> guests;
    if (level->DeskCtr)
        for (TableComponent* table : level->DeskCtr->TableComponents)
            if (table->Customer && table->Customer->CanProvideFood()) guests.push_back(table->Customer);
    std::ranges::stable_sort(guests, {}, &Customer::CurrentProcess);
    return guests;
}

// How well this food suits a move: by its price, by whether it is raw or burnt, by whether a guest waits for it, and how patiently.
int64_t MasterComponent::GetWeight(int foodId, const HandtrayWeightConfig& row, const std::vector<Customer*>& hungry) const {
    const MapConfigSet& tables = *level->MapConfigSet;
    const FoodConfig* food = tables.GetFoodConfigByFoodId(foodId);
    if (!food) return 0;
    int64_t weight = int64_t{row.PriceWeight} * FoodHelper::GetFoodPrice(*level, foodId);
    const FoodConfig* target = food;
    if (FoodHelper::CheckIfCanProcess(*food)) {
        weight += row.RawWeight;
        auto made = std::ranges::find_if(tables.FormulaConfigs, [&](auto& formula) {
            return !formula.Ingredients.empty() && formula.Ingredients[0] == foodId;
        });
        if (made != tables.FormulaConfigs.end()) target = tables.GetFoodConfigByFoodId(made->OutPut);
    }
    if (FoodHelper::CheckIsFoodScorched(*food)) weight += row.BurnWeight;
    if (!target) return weight;
    for (Customer* guest : hungry) {
        if (!guest->OrderController) continue;
        auto demands = guest->OrderController->GetDemandFoods();
        if (std::ranges::any_of(demands, [&](const FoodConfig* wanted) { return FoodHelper::CheckIsFoodPart(*wanted, *target); }))
            return weight + row.SubsetWeight + static_cast<int64_t>((1 - guest->CurrentProcess) * static_cast<float>(row.PatienceWeight));
    }
    return weight;
}

Vec2 MasterComponent::GetHandPlatePosByAreaId(int areaId) const {
    for (const Ref<PlateComponent>& plate : plateComponents)
        if (plate && plate->BaseAreaId == areaId) return plate->Owner().World();
    return {};
}

bool MasterComponent::HandHaveFood(int areaId, int foodId) const {
    for (const Ref<PlateComponent>& plate : plateComponents)
        if (plate && plate->BaseAreaId == areaId) return plate->CurrentFoodId == foodId;
    return false;
}

// ---- Talking

// Opens the bubble to the side with room.
static void OpenBubble(Node& bubble) {
    CommonUtils::ShowBubble(bubble, false);
    const Screen& screen = Screen::Instance();
    if (screen.FromNode(bubble, bubble.Rect().high).x > screen.Size().x) CommonUtils::ShowBubble(bubble, true);
}

void MasterComponent::StartTalk(const std::string& term) const {
    Node* bubble = host ? host->Find("CharacterTipBox") : nullptr;
    Node* text = bubble ? bubble->Find("Image/Text") : nullptr;
    Label* label = text ? text->Get<Label>() : nullptr;
    if (!label) return Log::Error("{} cannot talk: CharacterTipBox/Image/Text is missing", Owner().Path());
    label->SetTerm(term);
    OpenBubble(*bubble);
}

void MasterComponent::StopTalk() {
    if (Node* bubble = host ? host->Find("CharacterTipBox") : nullptr) bubble->SetActive(false);
}
