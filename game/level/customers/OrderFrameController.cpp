/*
 * Runs the order bubble of one guest, from the waiting sign through the dishes to the closing
 * animation. Init builds a slot for each dish and leaves the bubble hidden; ShowBook and ShowFood
 * then open it. Tick changes which dishes are visible for tangled and forgetful guests, while Step
 * runs the check marks and closes the bubble after the last one. An order is matched with
 * GetFoodIndex and then served with ProvideFood. The frozen indexes and the served flags are
 * separate records, and the methods differ in which one they read.
 */
#include "game/level/customers/OrderFrameController.h"

#include "engine/core/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Template.h"
#include "game/config/LevelTables.h"
#include "game/config/MapConfigSet.h"
#include "game/core/TextUtils.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/OrderBarController.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/ui/EventDispatcher.h"
#include "views/OrderFrameView.h"

namespace {

// A countdown set to never is put back to that value whenever it runs out, so it brings no further
// change.
constexpr float checkedTime = 0.8f, closingTime = 0.16f, never = 1000;   // seconds

void PlayAnimation(const OrderFrameController& frame, const char* state) {
    if (Animator* animator = frame.Owner().Get<Animator>()) animator->PlayFrom(state, 0);
}

// Shows a check mark instead of the dish, or the dish again.
void SetChecked(Node& food, bool checked) {
    for (Node* part : food.Children()) part->SetActive((part->Name() == "Checked") == checked);
}

}  // namespace

OrderFrameController::OrderFrameController() = default;
// Destroying the view needs the complete type OrderFrameView, which is included here.
OrderFrameController::~OrderFrameController() = default;

void OrderFrameController::Created() {
    view = std::make_unique<OrderFrameView>();
    if (!view->FindChildren(Owner(), false)) return;
    PraiseTS = view->PraiseTransform;
    SmileTS = view->SmileTransform;
    normalBar = view->BarTransform->Get<OrderBarController>();
    // The template's own node serves the first slot; AddSlot copies it for further ones and keeps
    // the copies for later orders.
    doubts = {view->ForgetTransform};
}

void OrderFrameController::PreloadOrderFood(LevelCollection& collection) {
    GameItemPool::Instance().PreloadOrderFood(collection, *view->FoodsTransform);
}

void OrderFrameController::Init(const TimelineCustomerInfo& order, LevelCollection& collection, Customer& guest, bool flip) {
    level = &collection;
    customer = guest;
    kind = static_cast<CustomerTypeEnum>(order.CustomerType);
    FrozenOrderFoodIndexList.clear();
    DoneFoodList.clear();
    LastProvideFoodTs = nullptr;
    slots.clear();
    isShowed = false;
    closing = 0;
    // Pictures left from the previous order are still children of this node.
    for (Node* child : view->FoodsTransform->Children()) child->SetActive(false);

    std::vector<int> foods = order.NewFoods;
    if (const std::string& wanted = GameStaticMemberManager::Instance().DebugFoodId; !wanted.empty()) foods = CommonUtils::StringToIntList(wanted);
    LevelInfo& info = GameBIManager::Instance().LevelInfo;
    ++info.customerOrder;
    // Counts each id asked for, even one that the map's config doesn't know and that gets no slot
    // below.
    info.foodOrder += static_cast<uint32_t>(foods.size());
    for (int id : foods)
        if (const FoodConfig* food = level->MapConfigSet->GetFoodConfigByFoodId(id)) AddSlot(*food);
    // AddSlot switches each picture on; they stay hidden until ShowFood reveals them.
    for (Slot& slot : slots) slot.node->SetActive(false);
    view->TangleTransform->SetIndex(view->FoodsTransform->ChildCount());

    // The whole bubble is mirrored, with its heart and warning; what must stay readable is mirrored back.
    if (Node* place = Owner().Parent()) place->SetMirrored(flip);
    view->FoodsTransform->SetMirrored(flip);
    view->BarTransform->SetMirrored(flip);
    view->DozeTransform->SetMirrored(flip);
    view->DozeTransform->SetActive(kind == CustomerTypeEnum::E_Forgetful);
    Color paper = Color::FromHex(kind == CustomerTypeEnum::E_Normal ? "#ffffff" : "#fff3cf");
    view->NormalBGImage->SetTint(paper);
    view->TailImage->SetTint(paper);
    ShowSmile();
    // Comes after ShowSmile, since it uses the new smileRatio to decide whether the smile is still
    // earned.
    SetProgress(guest.GetCurrentPatienceRatio(), false);
    Hide();
}

void OrderFrameController::AddSlot(const FoodConfig& food) {
    Node& foods = *view->FoodsTransform;
    Node* node = GameItemPool::Instance().GetOrderFoodClone(*level, foods, food);
    if (!node) {
        node = &foods.Make(food.OrderPrefab);   // the picture is missing, but the dish can still be served
        node->SetSize({72, 72});
    }
    // A reused picture may still carry a running tween, a changed scale or the check mark of its
    // last order.
    Tweens::Of(*node).Kill();
    node->SetScale(1);
    node->SetActive(true);
    SetChecked(*node, false);
    FoodHelper::InitFoodNode(*level, food.Id, *node);
    if (doubts.size() <= slots.size()) doubts.push_back(doubts.front()->Copy(&foods));
    Ref<Node> doubt = doubts[slots.size()];
    doubt->SetIndex(foods.ChildCount());   // first out of the way: it may stand before the dish
    // For example, with the doubt at 1 and the dish at 3, moving the doubt to the end puts the
    // dish at 2, and the doubt then lands at 3, right behind it.
    doubt->SetIndex(node->Index() + 1);
    slots.push_back({.food = &food, .node = node, .doubt = doubt});
}

void OrderFrameController::ShowSmile() {
    Node& smile = *view->SmileTransform;
    while (smile.ChildCount() > 0) smile.Child(0)->Destroy();
    smileRatio = ActivityUtils::SmileRatio(*level);
    smile.SetActive(smileRatio > 0);
    if (smileRatio > 0) Templates::Instance().Make("UI/CollectChallenge/CollectChallengeFlySmile", &smile);
}

// ---- What it shows

void OrderFrameController::ShowBook() {
    Owner().SetActive(true);
    view->WaitTransform->SetActive(true);
    view->BarTransform->SetActive(false);
    Sound::Instance().PlayEffect("sfx_order_OpenAll");
    PlayAnimation(*this, "OrderFrame_appear");
}

void OrderFrameController::ShowFood() {
    Owner().SetActive(true);
    // Later calls only make the bubble visible again; the countdown and the dishes revealed so far
    // are kept.
    if (std::exchange(isShowed, true)) return;
    view->WaitTransform->SetActive(false);
    view->BarTransform->SetActive(true);
    view->TangleTransform->SetActive(kind == CustomerTypeEnum::E_Tangled);
    // A tangled guest starts with no dish and reveals the first after 4 seconds. A forgetful one
    // shows all of them for 6 seconds first.
    showCd = kind == CustomerTypeEnum::E_Tangled ? 4 : kind == CustomerTypeEnum::E_Forgetful ? 6 : never;
    showCount = kind == CustomerTypeEnum::E_Tangled ? 0 : SlotCount();
    Reveal();
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::CustomerShowOrder});
    Sound::Instance().PlayEffect("sfx_order_OpenAll");
    PlayAnimation(*this, "OrderFrame_plus");
}

void OrderFrameController::Hide() { Owner().SetActive(false); }

void OrderFrameController::Close() {
    // Only starts the countdown; Step hides the bubble when it has run out, so that the animation
    // can be seen.
    closing = closingTime;
    PlayAnimation(*this, "OrderFrame_disappear");
}

bool OrderFrameController::IsShowBook() const { return Owner().Active() && view->WaitTransform->Active(); }

bool OrderFrameController::IsShowFood() const { return Owner().Active() && isShowed; }

std::vector<OrderFrameController::Slot*> OrderFrameController::OpenSlots() {
    std::vector<Slot*> open;
    for (Slot& slot : slots)
        if (!slot.served) open.push_back(&slot);
    // Slots are in the order of the order, but their pictures may stand differently, and showCount
    // counts by place in the row.
    std::sort(open.begin(), open.end(), [](const Slot* a, const Slot* b) { return a->node->Index() < b->node->Index(); });
    return open;
}

// Shows the first showCount of the dishes not yet served. Served ones aren't touched, so their
// check marks stay.
void OrderFrameController::Reveal() {
    int i = 0;
    for (Slot* slot : OpenSlots()) {
        bool known = i++ < showCount;
        slot->node->SetActive(known);
        slot->doubt->SetActive(!known && kind == CustomerTypeEnum::E_Forgetful);
    }
}

void OrderFrameController::Tick(float seconds) {
    // The countdown runs only while the dishes are shown, because the first test ends the
    // condition early.
    if (!IsShowFood() || (showCd -= seconds) > 0) return;
    int open = static_cast<int>(OpenSlots().size());
    showCd = never;
    if (kind == CustomerTypeEnum::E_Tangled && showCount < open) {
        ++showCount;
        // With two dishes, the first appears after 4 seconds and the second after 10, when the
        // tangle goes as well.
        showCd = 6;
        view->TangleTransform->SetActive(showCount < open);
        if (showCount < open) PlayAnimation(*this, "OrderFrame_plus");
    } else if (kind == CustomerTypeEnum::E_Forgetful) {
        // With three open dishes the count goes from 3 to 0, 1, 2, 3 and back to 0. The added 1
        // also keeps the divisor above zero when none is open.
        showCount = (showCount + 1) % (open + 1);
        showCd = 6;
    }
    Reveal();
}

void OrderFrameController::SetProgress(float progress, bool withAnim) {
    CurrentProcess = progress;
    normalBar->SetProgress(progress, withAnim);
    ProgressCount = normalBar->ProgressCount;
    view->PraiseTransform->SetActive(progress > 0.8f && IsShowFood());
    view->WarningStateTransform->SetActive(progress < 0.4f && IsShowFood());
    // The warning grows stronger as patience falls: 0.6 at a progress of 0.4, 0.8 at 0.3 and full
    // from 0.2 down.
    view->WarningStateCanvasGroup->Alpha = std::min(0.6f + 0.4f * (0.4f - progress) / 0.2f, 1.0f);
    // Once all dishes are provided the smile stays as it is, even if progress still changes.
    if (smileRatio > 0 && !IsProvideAll()) view->SmileTransform->SetActive(progress >= smileRatio);
}

// ---- The order

bool OrderFrameController::IsFrozen(int index) const {
    return std::find(FrozenOrderFoodIndexList.begin(), FrozenOrderFoodIndexList.end(), index) != FrozenOrderFoodIndexList.end();
}

// Finds the first slot that isn't frozen and takes this food. A mystical food takes on the id of
// the dish it meets, written back to foodId: if 12 is frozen in an order of 12 and 15, it becomes
// 15 at index 1. An empty food in the order takes what comes, even before an exact match further
// on, but a mystical food that meets one gets no match.
std::optional<int> OrderFrameController::GetFoodIndex(int& foodId) const {
    const FoodConfig* food = level->MapConfigSet->GetFoodConfigByFoodId(foodId);
    if (!food) return {};
    bool mystical = FoodHelper::CheckIsMysticalFood(*food);
    for (int i = 0; i < SlotCount(); ++i) {
        const Slot& slot = slots[i];
        if (IsFrozen(i)) continue;
        // Undecided guests don't accept what they haven't decided on.
        bool decided = mystical ? showCount != 0 || !FrozenOrderFoodIndexList.empty() : slot.node->Active();
        if (kind == CustomerTypeEnum::E_Tangled && !decided) continue;
        if (slot.food->Id == foodId) return i;
        bool empty = FoodHelper::CheckIsEmptyFood(*slot.food);
        if (!mystical && !empty) continue;
        if (mystical && empty) return {};
        if (mystical) foodId = slot.food->Id;
        return i;
    }
    return {};
}

// Compares exact ids, so a mystical food must already carry the id that GetFoodIndex gave it.
bool OrderFrameController::Accepts(const Slot& slot, int foodId) const {
    return !slot.served && (slot.food->Id == foodId || FoodHelper::CheckIsEmptyFood(*slot.food));
}

void OrderFrameController::ProvideFood(int foodId, int index) {
    if (index < 0 || index >= SlotCount() || !Accepts(slots[index], foodId)) return;
    Slot& slot = slots[index];
    slot.served = true;
    slot.checked = checkedTime;
    // showCount covers open dishes only. If two of three are visible and one of them is served, it
    // must drop to 1, or the next Reveal would give away the third.
    if (slot.node->Active()) --showCount;
    // A dish the guest had forgotten or not yet decided on must appear now to carry its check
    // mark.
    slot.node->SetActive(true);
    slot.doubt->SetActive(false);
    if (showCount >= static_cast<int>(OpenSlots().size())) view->TangleTransform->SetActive(false);
    LastProvideFoodTs = slot.node;
    ShowFoodChecked(slot);
}

void OrderFrameController::ShowFoodChecked(Slot& slot) {
    Node& node = *slot.node;
    ++GameBIManager::Instance().LevelInfo.foodComplete;
    if (Clip* beat = IsProvideAll() && PraiseTS->Active() ? PraiseTS->Get<Clip>() : nullptr) beat->Play();
    auto check = [this, &node] {
        if (!node.ActiveInTree()) return;            // hidden since, such as by a restart
        SetChecked(node, true);
        Sound::Instance().PlayEffect("sfx_order_get");
        PlayAnimation(*this, "OrderFrame_reduce");
    };
    // The picture swells and shrinks for 0.2 seconds before the check mark appears, which leaves
    // it about 0.6 of the 0.8 seconds in checkedTime.
    Sequence().Append(Tween::Scale(node, 2, 0.1f)).Append(Tween::Scale(node, 1, 0.1f)).Call(check).On(node);
}

void OrderFrameController::Step() {
    float seconds = Clock::Instance().Delta();
    if (closing > 0) {
        closing -= seconds;
        if (closing <= 0) Hide();
        return;
    }
    // A bubble without slots counts as showing something, so it doesn't close by itself.
    bool shows = slots.empty();
    for (Slot& slot : slots) {
        slot.checked -= seconds;
        shows |= !slot.served || slot.checked > 0;
    }
    if (!shows) return Close();                      // the last check mark stays, or the bubble would shrink to a scrap as it closes
    for (Slot& slot : slots)
        if (slot.served && slot.checked <= 0) slot.node->SetActive(false);
}

void OrderFrameController::SetFoodCheckedDelayTime(float seconds) {
    // Changes only check marks that are still running; expired ones would otherwise come back into
    // the count.
    for (Slot& slot : slots)
        if (slot.checked > 0) slot.checked = seconds;
}

// Goes by frozen slots, not by served ones. An order without slots counts as complete.
bool OrderFrameController::IsProvideAll() const { return static_cast<int>(FrozenOrderFoodIndexList.size()) >= SlotCount(); }

// Patience of exactly 0 doesn't finish the order; it has to fall below.
bool OrderFrameController::IsFinish() const { return IsProvideAll() || CurrentProcess < 0; }

std::vector<const FoodConfig*> OrderFrameController::GetDemandFoods() const {
    std::vector<const FoodConfig*> foods;
    for (int i = 0; i < SlotCount(); ++i)
        if (!IsFrozen(i)) foods.push_back(slots[i].food);
    return foods;
}

Node* OrderFrameController::GetFoodNodeByIndex(int index) const {
    return index >= 0 && index < SlotCount() ? slots[index].node.Get() : nullptr;
}
