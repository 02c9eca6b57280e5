/*
 * Builds a restaurant's kitchen from the nodes of its scene and the rows of its map config, then
 * runs it during a level. Init finds seats, chef, helpers, tap areas and places once; InitAgain
 * sets the same places up anew after an upgrade or at a level's start. Taps are queued as they
 * come and handled in Tick, where CheckClickEvent picks one place through responseMap and hands it
 * the tap. Food then moves between stoves, the chef's hands, plates, food sources and guests
 * through the functions here that take a food id. Dropped food and broken limits end up in the
 * LevelResult of the shared LevelCollection.
 */
#include "game/level/kitchen/DeskController.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Input.h"
#include "engine/ui/Template.h"
#include "game/config/MapConfigSet.h"
#include "game/core/TextUtils.h"
#include "game/economy/EffectManager.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/AnimComponent.h"
#include "game/level/kitchen/CookComponent.h"
#include "game/level/kitchen/FoodComponent.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/kitchen/GoldFinger.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/roles/HelperManager.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/GameCommonConst.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/restaurant/UpgradeEvents.h"
#include "game/save/StorageCook.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"

// ---- Building the kitchen

void DeskController::Init(LevelCollection& context) {
    level = &context;
    GameItemPool::Instance().SetLevel(context);
    // The order counts from here on. Tap areas and hand trays are handed to the chef, who must
    // exist by then, and BindResponseArea does nothing for a place as long as ResponseRoot is
    // null.
    InitSeats();
    InitRoles();
    InitResponseAreas();
    InitPlaces();
    ShowDecorations();
    if (Node* finger = Owner().Find("Finger")) goldFinger = finger->Add<GoldFinger>();
    if (Node* curtain = level->IsMap99 ? Owner().Find("Dec_deccurtain") : nullptr) {
        curtain->SetActive(!PlayerSave().Map99Opened);
        DeccurtainAnimator = curtain->Get<Animator>();
        if (DeccurtainAnimator) DeccurtainAnimator->SetEnabled(false);
    }
    Keep(EventDispatcher::Listen([this](const UpGradeEvent& event) { Upgrade(event); }));
}

// The first child of a seat holds the guest's figure, in the space of seats and entrances; the second holds the bubble.
void DeskController::InitSeats() {
    Node* guests = Owner().Find("NPC");
    if (!guests) return;
    // Seats are numbered from 1 and the search ends at the first gap: with Seat1, Seat2 and Seat4
    // only two seats are found.
    for (int i = 1; Node* seat = guests->Find(fmt::format("Seat{}", i)); ++i) {
        seatsMap.push_back({seat, false});
        // Takes back the seat's own offset, so that the figure's origin is that of the seats'
        // parent. A seat at (300, 40) gets its Avatar at (-300, -40).
        seat->Make("Avatar").SetLocal(seat->Local() * -1.0f);
        Node* bubble = Templates::Instance().Make("UI/Common/OrderFrame", &seat->Make("Order"));
        // A seat without a bubble stays in seatsMap, because it was added before this.
        if (!bubble) continue;
        OrderFrameController& order = bubble->Add<OrderFrameController>();
        order.PreloadOrderFood(*level);
        order.Hide();
    }
    // A missing entrance is skipped here and doesn't end the search, so an index in Entrances may
    // be lower than the number in the name suggests.
    for (int i = 1; i <= GameCommonConst::C_EntranceCount; ++i)
        if (Node* entrance = guests->Find(fmt::format("Entrance{}", i))) Entrances.push_back(entrance);
}

void DeskController::InitRoles() {
    auto seats = [this](const char* name) {
        std::map<std::string, Node*> found;
        // Looks for the name with 0 and with 1 at its end. Either may be missing; what is found is
        // kept under the node's own name.
        for (int i = 0; i < 2; ++i)
            if (Node* seat = Owner().Find(name + std::to_string(i))) found[seat->Name()] = seat;
        return found;
    };
    Node *chef = Owner().Find("Master"), *zone = Owner().Find("MoveZone");
    if (chef && zone) chef->Add<MasterComponent>().Init(*level, *zone, seats("MasterSeat"));
    Node *first = Owner().Find("Helper1"), *second = Owner().Find("Helper2"), *way = Owner().Find("HelperMoveZone");
    HelperManager& helpers = HelperManager::Instance();
    // Helpers need both figures and their zone. Without one of them HelperManager isn't set up
    // here, while the chef above works on his own.
    if (!first || !second || !way) return;
    helpers.Init(*first, *second, *way, seats("HelperSeat"));
    helpers.HandRoot = Owner().Find("HelperHand");
    if (Node* point = Owner().Find("HelperStart")) helpers.Start = point->Add<PointComponent>();
    if (Node* point = Owner().Find("HelperEnd")) helpers.End = point->Add<PointComponent>();
}

void DeskController::InitResponseAreas() {
    ResponseRoot = Owner().Find("ResponseArea");
    if (!ResponseRoot) return;
    // Only the position in pixels is kept. Tick turns it into a point in ResponseRoot, after the
    // stoves have had their turn.
    CommonUtils::AddEventTrigger(*ResponseRoot, PointerKind::Down, [this](PointerEvent& event) { taps.push_back(event.position); });
    MasterComponent* chef = MasterComponent::Instance();
    for (Node* area : ResponseRoot->Children()) {
        // The children of such a list carry numbers as their names; a name that isn't a number is
        // passed over. Chef and helpers have lists of their own, so they can stand at different
        // points for the same area.
        auto points = [area](const char* list, auto add) {
            Node* numbers = area->Find(list);
            if (!numbers) return;
            for (Node* each : numbers->Children())
                if (std::optional<int> number = ParseNumber<int>(each->Name())) add(*number);
        };
        if (chef) points("ZonePoint", [&](int point) { chef->AddZonePointOfArea(area->Name(), point); });
        points("HelperZonePoint", [&](int point) { HelperManager::Instance().AddZonePointOfArea(area->Name(), point); });
    }
}

// Some rows name several nodes; the first one counts.
Node* DeskController::FindHung(const std::string& names) const {
    // Without a comma, find gives npos and the whole string is used: "A,B" looks for A, and "A"
    // does too.
    return names.empty() ? nullptr : Owner().Find(std::string_view(names).substr(0, names.find(',')));
}

template <class Place, class Row>
void DeskController::InitPlaces(std::vector<Place*>& places, const std::vector<Row>& rows) {
    // A row whose node isn't in this scene gets no place, so an index in places need not match the
    // index of its row. Code that needs the row takes it from the place.
    for (const Row& row : rows) {
        Node* node = FindHung(row.HungNode);
        if (!node) continue;
        Place& place = node->Add<Place>();
        place.Init(row, *level);
        places.push_back(&place);
    }
}

void DeskController::InitPlaces() {
    const MapConfigSet& tables = *level->MapConfigSet;
    InitPlaces(FoodComponents, tables.FoodRegionConfigs);
    auto mystery = std::ranges::find_if(tables.FoodConfigs, FoodHelper::CheckIsMysticalFood);
    // 0 means that this map has no such food.
    MysticalFoodID = mystery == tables.FoodConfigs.end() ? 0 : mystery->Id;

    InitPlaces(PlateComponents, tables.PlateRegionConfigs);
    // Trays named Handtray and a number belong to the chef: "Handtray2" becomes his plate 2. They
    // leave the list even if there is no chef, so loops over PlateComponents, such as those in
    // InitAgain, AddProductionFoodToPlate and GetAreaById, don't meet them.
    std::erase_if(PlateComponents, [](PlateComponent* plate) {
        static const std::string hand = "Handtray";
        const std::string& name = plate->Owner().Name();
        if (!name.starts_with(hand)) return false;
        if (MasterComponent* chef = MasterComponent::Instance()) chef->InitPlate(CommonUtils::StringToInt(name.substr(hand.size())), *plate);
        return true;
    });

    // Several stoves may name the same figure. It gets one AnimComponent, with the AnimType of the
    // first row that names it.
    for (const CookRegionConfig& row : tables.CookRegionConfigs)
        if (Node* figure = FindHung(row.AnimNode); figure && !figure->Get<AnimComponent>())
            AnimComponents.push_back(&AnimComponent::AddTo(*figure, row.AnimType));
    InitPlaces(CookComponents, tables.CookRegionConfigs);
    // Needs the finished list, since a stove may be linked to one that comes later. The link goes
    // one way: if B names A's area as its TriggerCooker, a tap on A includes B, but a tap on B
    // doesn't include A. InitAgain leaves these lists alone, so links aren't added twice.
    for (CookComponent* cook : CookComponents) {
        cook->FocusNode = FindHung(cook->CookRegionConfig->FocusNode);
        for (CookComponent* linked : CookComponents)
            if (linked != cook && linked->CookRegionConfig->TriggerCooker == cook->BaseAreaId) cook->TriggerCookComponents.push_back(linked);
    }

    for (int i = 1; Node* table = Owner().Find(fmt::format("Table{}", i)); ++i) {
        TableComponents.push_back(&table->Add<TableComponent>());
        TableComponents.back()->Init(i, *level);
    }
    if (Node* bin = Owner().Find("Dustbin")) {
        auto& made = bin->Add<::DustbinComponent>();
        made.Init(*level);
        DustbinComponent = &made;
    }
}

void DeskController::InitAgain() {
    // Each place is set up again from the row it already holds. No components are added, so
    // pointers to places stay valid through upgrades and restarts.
    for (FoodComponent* food : FoodComponents) food->Init(*food->FoodRegionConfig, *level);
    for (PlateComponent* plate : PlateComponents) plate->Init(*plate->PlateRegionConfig, *level);
    for (AnimComponent* figure : AnimComponents) {
        // Emptied before the stoves are set up again below, so that the figure doesn't keep its
        // list from the last time.
        figure->Cooks.clear();
        figure->Reset();
    }
    for (CookComponent* cook : CookComponents) cook->Init(*cook->CookRegionConfig, *level);
    ShowDecorations();
}

static const std::vector<DecorationConfig>& Decorations(const LevelCollection& level) {
    return level.IsMap99 ? level.MapConfigSet->Map99DecorationConfigs : level.MapConfigSet->DecorationConfigs;
}

// The conditions of a decoration.
static bool FitsLevel(const DecorationConfig& row, const LevelCollection& level) {
    // OnceReached looks at the player's progress, the next two at the level being played. With
    // OpenValue 5, a player who has unlocked level 8 and replays level 3 sees OnceReached and
    // BeforeLevel decorations, but not FromLevel ones.
    switch (row.OpenType) {
        case DecorationOpen::Always: return true;
        case DecorationOpen::OnceReached: return level.CurrentUnlockLevelId >= row.OpenValue;
        case DecorationOpen::FromLevel: return level.LevelId >= row.OpenValue;
        case DecorationOpen::BeforeLevel: return level.LevelId < row.OpenValue;
        default: return false;
    }
}

static bool FitsUpgrades(const LevelCollection& level, DecorationUnlock condition, int id) {
    // An area level below 0 means locked. Without a condition the answer is true, so a row may use
    // one, both or neither of its two.
    switch (condition) {
        case DecorationUnlock::FoodUnlocked: return FoodHelper::CheckFoodUnlock(level, id);
        case DecorationUnlock::FoodLocked: return !FoodHelper::CheckFoodUnlock(level, id);
        case DecorationUnlock::AreaUnlocked: return GameHelper::GetAreaLevel(level, id) >= 0;
        case DecorationUnlock::AreaLocked: return GameHelper::GetAreaLevel(level, id) < 0;
        default: return true;
    }
}

static bool FitsBoost(const DecorationConfig& row, const LevelCollection& level) {
    switch (row.UltraBindType) {
        case DecorationBoost::WithSuperCook: return level.LevelResult->UseSuperCookBoost;
        case DecorationBoost::WithoutSuperCook: return !level.LevelResult->UseSuperCookBoost;
        default: return true;
    }
}

void DeskController::ShowDecorations() {
    for (const DecorationConfig& row : Decorations(*level)) {
        Node* node = FindHung(row.HungNode);
        if (!node) continue;
        // The level, both upgrade conditions and the boost must agree. Since the boost can change
        // during a level, SwitchToSuperCookHalfway calls this function again.
        node->SetActive(FitsLevel(row, *level) && FitsUpgrades(*level, row.UnlockBindType1, row.UnlockBindValue1) &&
                        FitsUpgrades(*level, row.UnlockBindType2, row.UnlockBindValue2) && FitsBoost(row, *level));
        int id = row.UpgradeBindValue;
        if (row.UpgradeBindType == DecorationLook::Food) FoodHelper::ShowLevel(*node, FoodHelper::GetFoodLevel(*level, id));
        if (row.UpgradeBindType == DecorationLook::Area) FoodHelper::ShowLevel(*node, GameHelper::GetAreaLevel(*level, id));
    }
}

// ---- Upgrades while the player is in the restaurant

void DeskController::Upgrade(const UpGradeEvent& event) {
    // The new levels have to be loaded before InitAgain, which sets up places and decorations from
    // them. Only then is it known which nodes are active, and offer below relies on that.
    level->ReloadUpgrades();
    InitAgain();
    std::vector<Ref<Node>> shown;
    std::set<int> shining;
    auto offer = [&](int id, Node* node) {
        // Hidden nodes and ids that weren't delivered are left out. The id is the food's for a
        // FoodComponent and the area's for plates and stoves, so it must be the kind of id that
        // Delivered holds for them.
        if (!node || !node->Active() || std::ranges::find(event.Delivered, id, &NeedUpAnim::id) == event.Delivered.end()) return;
        if (shining.insert(id).second) ShowUpgraded(*node);
        else DropIn(*node);                          // another node with this id has the stars already
        shown.push_back(node);
    };
    for (FoodComponent* food : FoodComponents) offer(food->FoodRegionConfig->SupplyMaterial, &food->Owner());
    for (PlateComponent* plate : PlateComponents) offer(plate->BaseAreaId, &plate->Owner());
    for (CookComponent* cook : CookComponents) offer(cook->BaseAreaId, &cook->Owner());
    for (const DecorationConfig& row : Decorations(*level))
        if (row.UpgradeBindType > DecorationLook::Fixed) offer(row.UpgradeBindValue, FindHung(row.HungNode));
    Sound::Instance().PlayEffect("sfx_ui_Upgrade_ItemChange");
    // The finish event comes a second later, with time for the drop of 0.25 seconds. It carries
    // its own copy of the list, as this function has returned by then.
    Tween::After(1, [shown] { EventDispatcher::Raise(UpGradeFinishEvent{shown}); }).On(*this);
}

// The upgraded node drops in with a shower of stars, and shines for a while.
void DeskController::ShowUpgraded(Node& node) {
    for (auto [name, seconds] : {std::pair("New_Cook_TX", 3.0f), {"Vfx_update", 20.0f}}) {
        Node* effect = Templates::Instance().Make(fmt::format("UI/Effect/{}", name), &Owner());
        if (!effect) continue;
        effect->SetWorld(node.World());
        // Each effect removes itself, after 3 or 20 seconds. Resume may remove it sooner, and
        // checks its Ref because the effect can be gone already.
        Tween::After(seconds, [effect] { effect->Destroy(); }).On(*effect);
        upEffects.push_back(effect);
    }
    DropIn(node);
}

void DeskController::DropIn(Node& node) const {
    if (Tweens::Of(node).Count() > 0) return;        // still dropping in
    // Taken as the place to rest, which is why a moving node is turned away above: it would settle
    // wherever it was at that moment.
    Vec2 place = node.Local();
    node.SetLocal(place + Vec2{11.1f, 82.9f});
    CanvasGroup& group = node.GetOrAdd<CanvasGroup>();
    group.Alpha = 0;
    // Fades in while it falls to 6.8 below its place in 0.15 seconds, then springs back up in 0.1.
    Sequence()
        .Append(Tween::Move(node, place + Vec2{0, -6.8f}, 0.15f))
        .Join(Tween::Fade(group, 1, 0.15f))
        .Append(Tween::Move(node, place, 0.1f))
        .On(node);
}

// ---- While a level runs

void DeskController::ResetByGame() {
    AllowClickDesk = true;
    // Below 1 stands for any seat; see GetEmptySeat.
    FixedCustomerPositionIndex = 0;
    taps.clear();
    for (auto& [seat, taken] : seatsMap) taken = false;
    InitAgain();
    for (TableComponent* table : TableComponents) table->Reset();
    if (MasterComponent* chef = MasterComponent::Instance()) {
        chef->Reset();
        chef->ResetPosition();
    }
}

void DeskController::Tick(float seconds) {
    // Stoves come before taps, so a tap meets the state of this very tick: food that has just
    // finished can be taken at once.
    for (CookComponent* cook : CookComponents) cook->Tick(seconds);
    for (AnimComponent* figure : AnimComponents) figure->Tick(seconds);
    // The list is emptied before the loop, so a tap that is added meanwhile waits for the next
    // Tick instead of disturbing this one. The trigger that fills it sits on ResponseRoot, so
    // there is a root whenever there are taps.
    for (Vec2 pixel : std::exchange(taps, {}))
        if (Vec2 point; Screen::Instance().ToNode(*ResponseRoot, pixel, point)) CheckClickEvent(point, false);
    FollowFingers();
    if (goldFinger) goldFinger->TryShow(*level, TableComponents);
}

void DeskController::FollowFingers() {
    for (const Input::Touch& finger : Input::Instance().Touches()) {
        if (!AllowClickDesk || finger.movement == Vec2{}) continue;
        // Tables get the whole way since the last position, not just its end, so a quick stroke
        // doesn't jump over them.
        for (TableComponent* table : TableComponents) table->OnStroke(finger.position - finger.movement, finger.position);
    }
}

void DeskController::RoleTick(float seconds) {
    if (MasterComponent* chef = MasterComponent::Instance()) chef->Tick(seconds);
    HelperManager::Instance().Tick(seconds);
}

void DeskController::Pause() {
    for (CookComponent* cook : CookComponents) cook->Pause();
    if (MasterComponent* chef = MasterComponent::Instance()) chef->Pause();
    HelperManager::Instance().Pause();
}

void DeskController::Resume() {
    taps.clear();                                    // taps during the pause weren't meant for the kitchen
    for (const Ref<Node>& effect : std::exchange(upEffects, {}))
        if (effect) effect->Destroy();
    for (CookComponent* cook : CookComponents) cook->Resume();
    if (MasterComponent* chef = MasterComponent::Instance()) chef->Resume();
    HelperManager::Instance().Resume();
}

void DeskController::OnRevive() {
    for (CookComponent* cook : CookComponents) cook->OnRevive();
    for (PlateComponent* plate : PlateComponents) plate->OnRevive();
}

void DeskController::ResetBurntCookComponentByBoost() {
    // Does nothing in a level that can't be lost by burnt food.
    if (!IsLostBy(level->CopyConfig->LevelFailType, GameFailedTypeEnum::E_Burnt)) return;
    float burning = 0;
    for (CookComponent* cook : CookComponents) {
        // The first stove restarts its time to burn at 0, the second at 0.05, the third at 0.10.
        // Empty stoves count in this too, so the steps depend on the place in the list.
        cook->ResetByBoost(burning);
        burning += 0.05f;                            // so that not all of them burn at the same moment
    }
}

void DeskController::SwitchToSuperCookHalfway() {
    for (CookComponent* cook : CookComponents) cook->SwitchToSuperCookHalfway();
    ShowDecorations();
}

// Stoves check for the boost in every Tick; only the figures have to be reset.
void DeskController::SwitchToInstantCookHalfway() {
    for (AnimComponent* figure : AnimComponents) figure->Reset();
}

void DeskController::CollectAllGold() {
    for (TableComponent* table : TableComponents) {
        if (table->Customer && table->Customer->State == CustomerStateEnum::E_WaitFinishing)
            GameEventDispatcher::Dispatch(OrderHalfDoneEvent{table->Customer});
        table->CollectGold();
    }
}

void DeskController::TearDown() {
    for (CookComponent* cook : CookComponents) cook->Reset();
    if (MasterComponent* chef = MasterComponent::Instance()) chef->ReleaseFigure();
}

// ---- Seats

// After their money has been collected, a guest may still stand there and cheer.
bool DeskController::IsFree(const std::pair<Node*, bool>& seat) const {
    // The flag alone isn't enough, since ResetSeatByName may clear it while the guest is still in
    // front of the seat. A guest who walks out no longer holds it.
    return !seat.second && std::ranges::none_of(level->CustomerMgr->CustomerBornList, [&](const std::shared_ptr<Customer>& guest) {
        return guest->SeatNode == seat.first && guest->State != CustomerStateEnum::E_WalkOut && guest->State != CustomerStateEnum::E_Exit;
    });
}

Node* DeskController::GetEmptySeat() {
    std::vector<std::pair<Node*, bool>*> free;
    // FixedCustomerPositionIndex counts from 1: with 3, only seatsMap[2] will do, and the result
    // is null if that one is taken, even if others are free.
    for (size_t i = 0; i < seatsMap.size(); ++i)
        if (IsFree(seatsMap[i]) && (FixedCustomerPositionIndex < 1 || static_cast<int>(i) + 1 == FixedCustomerPositionIndex))
            free.push_back(&seatsMap[i]);
    if (free.empty()) return nullptr;
    auto& [seat, taken] = *free[static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(free.size())))];
    // Marked at once, so that a second call before the guest arrives can't give out the same seat.
    taken = true;
    return seat;
}

int DeskController::GetEmptySeatCount() const {
    auto free = std::ranges::count_if(seatsMap, [this](const auto& seat) { return IsFree(seat); });
    // With a fixed seat, the count holds only while the whole kitchen is empty. With four seats
    // and a fixed index, four free seats give 4, but three give 0, so nobody new comes until the
    // last guest has left.
    return FixedCustomerPositionIndex < 1 || free == std::ssize(seatsMap) ? static_cast<int>(free) : 0;
}

void DeskController::ResetSeatByName(const std::string& name) {
    for (auto& [seat, taken] : seatsMap)
        if (seat->Name() == name) taken = false;
}

void DeskController::TakeSeat(const Node& seat) {
    for (auto& [each, taken] : seatsMap)
        if (each == &seat) taken = true;
}

void DeskController::TopSeats() {
    // Each seat in turn moves to the end of its parent's children. Seats thus come after their
    // other siblings and keep their order among themselves.
    for (auto& [seat, taken] : seatsMap) seat->SetIndex(seat->Parent()->ChildCount());
}

// ---- Food from one place to another. It has arrived when these functions return, unless a machine passes it on

static std::vector<PlateComponent*> Hands(int foodId, BaseComponent* place = nullptr) {
    // Without a chef the list is empty, so the functions below come out as false without a check
    // of their own.
    MasterComponent* chef = MasterComponent::Instance();
    return chef ? chef->GetPlateComponents("Cook", foodId, place) : std::vector<PlateComponent*>();
}

bool DeskController::AddChildFoodToPlate(int foodId, std::function<void()> added) {
    // Stops at the first hand that takes the food; `added` runs once at most, and only after that.
    for (PlateComponent* hand : Hands(foodId))
        if (hand->AddChildFood(foodId)) {
            if (added) added();
            return true;
        }
    return false;
}

bool DeskController::Precheck_AddChildFoodToPlate(int foodId) const {
    return std::ranges::any_of(Hands(foodId), [foodId](PlateComponent* hand) { return hand->GetOutputFood(foodId); });
}

bool DeskController::AddAndShowRawFood(CookComponent& cook) {
    // The hand is emptied only once the stove has started, so raw food that the stove refuses
    // stays in the hand.
    for (PlateComponent* hand : Hands(0, &cook))
        if (hand->CurrentFoodId && cook.StartProcessRawFoodWork(hand->CurrentFoodId)) {
            hand->Reset();
            return true;
        }
    return false;
}

bool DeskController::AddCookFoodToPlate(CookComponent& cook, int foodId) {
    // The simple case: a hand takes the finished food. The stove must be emptied before
    // AddAndShowRawFood, as a busy one takes nothing; then raw food from another hand can go in
    // with the same tap.
    if (AddChildFoodToPlate(foodId)) {
        cook.Reset();
        AddAndShowRawFood(cook);
        return true;
    }
    // The other case is a swap, when no hand could take the food as it was. Say the only hand
    // holds raw 11 and the stove finished 21: the stove is emptied and starts on 11, the hand is
    // emptied and takes 21.
    for (PlateComponent* hand : Hands(0, &cook)) {
        int raw = hand->CurrentFoodId;
        // Everything is checked before the first Reset, because after it the finished food is gone
        // from the stove and the swap can't be called off.
        if (!raw || !cook.GetOutputFood(raw) || cook.Blocked() || !hand->Accepts(foodId)) continue;
        cook.Reset();
        cook.StartProcessRawFoodWork(raw);
        hand->Reset();
        return hand->AddChildFood(foodId);
    }
    return false;
}

bool DeskController::AddProductionFoodToPlate(CookComponent& cook, int foodId, int count) {
    int added = 0;
    // One portion per plate at most. With a count of 3 and room on two plates, two are filled and
    // the result is still true; false means that nothing found room. AddAndShowLimitFood counts
    // the same way.
    for (PlateComponent* plate : PlateComponents)
        if (added < count && plate->AddChildFood(foodId, &cook)) ++added;
    return added > 0;
}

bool DeskController::AddAndShowLimitFood(CookComponent& cook, int foodId, int count) {
    int added = 0;
    for (FoodComponent* source : FoodComponents)
        if (added < count && source->ShowLimitFood(foodId, cook)) ++added;
    return added > 0;
}

bool DeskController::CheckIfHasPlateArea(int foodId) const {
    return std::ranges::any_of(PlateComponents, [foodId](PlateComponent* plate) {
        // Asks for an unlocked plate of the right type that accepts the food, without putting
        // anything on it.
        return plate->IsUnlock && plate->PlateType == PlateComponentTypeEnum::E_ProcessByCook_ToOrder && plate->Accepts(foodId);
    });
}

bool DeskController::HasRoomOnPlates(int foodId) const {
    return std::ranges::any_of(PlateComponents, [foodId](PlateComponent* plate) { return plate->GetOutputFood(foodId); });
}

bool DeskController::CheckIfHasLimitFoodArea(int foodId) const {
    return std::ranges::any_of(FoodComponents, [foodId](FoodComponent* source) { return source->CheckIsLimitFood(foodId); });
}

bool DeskController::IsLackLimitFood(int foodId) const {
    return std::ranges::any_of(FoodComponents, [foodId](FoodComponent* source) { return source->IsLackLimitFood(foodId); });
}

bool DeskController::ProvideFoodToCustomer(int foodId, BaseComponent& from, const std::string& seatName) {
    // Up to the match and the guest's consent nothing is changed, so false leaves the food where
    // it was; this function doesn't empty `from` on success either.
    if (!GameGuideManager::Instance().CheckIfCanProvideFood(from.BaseAreaId, foodId)) return false;
    std::optional<OrderMatch> match = level->CustomerMgr->GetMatchOrderByFoodId(foodId, seatName);
    if (!match || !match->Customer->CanProvideFood()) return false;
    OrderFrameController& order = *match->Customer->OrderController;
    // From here on the matched food and index are used, and the order is marked before the guest
    // gets the food.
    order.FrozenOrderFoodIndexList.push_back(match->index);
    order.DoneFoodList.push_back(match->foodId);
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::ProvideFood, .ParamId = match->foodId});
    Node* place = order.GetFoodNodeByIndex(match->index);
    // The flight is only for show. The guest has the food as soon as this function returns, even
    // if there is no node to fly to or no dish from the pool.
    Node* dish = place ? FoodHelper::GenerateFlyFoodNodeFromPool(*level, match->foodId, from.Owner().World()) : nullptr;
    if (dish) {
        dish->SetActive(true);
        // The curve is pulled towards a point above the middle, by 0.3 of the distance: for places
        // 10 apart, that point lies 3 above.
        Vec2 start = dish->World(), end = place->World(), above = Lerp(start, end, 0.5f) + Vec2{0, 0.3f * (end - start).Length()};
        Tween::Value(0.0f, 1.0f, 0.2f, [=](float part) { dish->SetWorld(EffectManager::Bezier(part, start, above, end)); })
            .On(*dish)
            .OnComplete([dish] { dish->SetActive(false); });
    }
    match->Customer->ProvideFood(match->foodId, match->index);
    return true;
}

// ---- What can lose the level

void DeskController::Drop(int foodId, BaseComponent& place, bool breaksLimit) {
    // Event first, Reset second: whoever listens can still find the food in its place.
    int areaId = place.BaseAreaId;
    EventDispatcher::Raise(GuideGameEvent{
        .GuideEventType = GGEventTypeEnum::DropFood, .ParamId = foodId, .DropFoodId = foodId, .DropAreaId = areaId});
    place.Reset();
    ++GameBIManager::Instance().LevelInfo.foodThrow;
    // Counted even when breaksLimit is false; that flag only decides whether this drop can lose
    // the level.
    ++level->LevelResult->FoodDropCount;
    Sound::Instance().PlayEffect("sfx_common_OpenDustbin");
    if (breaksLimit) BreakLimit(GameFailedTypeEnum::E_Drop, foodId, areaId);
}

void DeskController::BreakLimit(GameFailedTypeEnum limit, int foodId, int areaId) {
    // Other levels go on as if nothing had happened. Where the limit applies, the kind and the
    // area are noted in LevelResult before the guide hears of it.
    if (!IsLostBy(level->CopyConfig->LevelFailType, limit)) return;
    level->LevelResult->TriggeredFailedType = limit;
    level->LevelResult->TriggeredFailedID = areaId;
    GuideGameEvent event{.GuideEventType = GGEventTypeEnum::LevelFailed, .ParamId = static_cast<int>(limit)};
    if (limit == GameFailedTypeEnum::E_Drop) {
        event.DropFoodId = foodId;
        event.DropAreaId = areaId;
    } else {
        event.BurnFoodId = foodId;
        event.BurnAreaId = areaId;
    }
    GameGuideManager::Instance().OnGameEvent(event);
}

// ---- Taps

void DeskController::BindResponseArea(const std::string& areaName, BaseComponent& place, int upgradeLevel) {
    Node* root = ResponseRoot ? ResponseRoot->Find(areaName) : nullptr;
    if (!root) return;
    Node* own = root->Find(fmt::format("Level{}", upgradeLevel));
    // Binding an area again replaces its entry, so after an upgrade taps go to the node of the new
    // level, or to the root if that level has none. Below level 0 the entry has no place, and taps
    // and GetAreaWorldPosById skip it.
    responseMap[areaName] = {own ? own : root, upgradeLevel < 0 ? nullptr : &place};
    Node* marks = root->Find("Marks");
    if (marks && own) marks->SetWorld(own->World());
    // The marks move with each new level, but are collected only once; otherwise each InitAgain
    // could add them a second time.
    if (!marks || !place.MarkList.empty()) return;
    for (Node* mark : marks->Children()) {
        mark->SetActive(false);
        place.MarkList.push_back(mark);
    }
}

void DeskController::CheckClickEvent(Vec2 point, bool force) {
    if (!AllowClickDesk && !force) return;
    struct Hit {
        BaseComponent* place;
        float distance;
    };
    std::vector<Hit> hits;
    for (auto& [name, area] : responseMap) {
        if (!area.place || GameGuideManager::Instance().IsAreaIdInBlackList(area.place->BaseAreaId)) continue;
        // Each area is tested in its own space, so its rectangle fits even if the node is moved or
        // scaled. The distance is measured from the node's origin.
        Vec2 local = ResponseRoot->Map(point, *area.node);
        if (area.node->Rect().Contains(local)) hits.push_back({area.place, local.Length()});
    }
    if (hits.empty()) return;
    // Weight goes before distance. A stove with finished food weighs 3, an idle one 2 and a
    // working one 1, so where areas overlap, the finished food gets the tap even if another stove
    // is nearer.
    std::ranges::stable_sort(hits, [](const Hit& a, const Hit& b) {
        int first = a.place->GetClickWeight(), second = b.place->GetClickWeight();
        return first != second ? first > second : a.distance < b.distance;
    });
    // The best place that is ready wins, so a locked stove doesn't swallow a tap meant for its
    // neighbour. If none is ready, the first still gets the tap and can react to it.
    auto ready = std::ranges::find_if(hits, [](const Hit& hit) { return hit.place->Precheck_OnBtnClick(); });
    BaseComponent& place = *(ready == hits.end() ? hits[0] : *ready).place;
    place.OnBtnClick(true);
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::TouchArea, .ParamId = place.BaseAreaId});
}

bool DeskController::IsShowGoldFinger() const { return goldFinger && goldFinger->Owner().Active(); }

// ---- Places by their area

BaseComponent* DeskController::GetAreaById(int areaId) const {
    auto find = [areaId](const auto& places) -> BaseComponent* {
        auto found = std::ranges::find(places, areaId, [](auto* place) { return place->BaseAreaId; });
        return found == places.end() ? nullptr : *found;
    };
    // If an id is used in more than one list, stoves win over food sources, and those over plates.
    // The chef's trays aren't found, as InitPlaces took them out.
    if (BaseComponent* cook = find(CookComponents)) return cook;
    if (BaseComponent* food = find(FoodComponents)) return food;
    return find(PlateComponents);
}

bool DeskController::HaveArea(int areaId) const { return GetAreaById(areaId); }

bool DeskController::IsAreaHaveFood(int areaId, int foodId) const {
    const BaseComponent* place = GetAreaById(areaId);
    return place && place->HasFood(foodId);
}

Vec2 DeskController::GetAreaWorldPosById(int areaId) const {
    // This is where the area is tapped, not where the place's own node is. An area that isn't
    // bound or is locked gives (0, 0), which can't be told from a real position there.
    for (auto& [name, area] : responseMap)
        if (area.place && area.place->BaseAreaId == areaId && area.node) return area.node->World();
    return {};
}
