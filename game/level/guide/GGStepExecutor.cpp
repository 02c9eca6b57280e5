/*
 * Works out where a single guide step points and when it is over. Target() looks at the kitchen,
 * the guests and the HUD afresh on each call, so it follows whatever moves or disappears. Events
 * and taps come in through OnGameEvent and OnTouchMaskEvent, which do no more than set a flag.
 * IsFinished is meant to be polled: it combines that flag with the time limit, a lost target and
 * the food already in the chef's hands.
 */
#include "game/level/guide/GGStepExecutor.h"

#include "engine/core/Clock.h"
#include "engine/sound/Sound.h"
#include "game/config/MapConfigSet.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/roles/HelperComponent.h"
#include "game/level/roles/HelperManager.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/windows/GameUIController.h"
#include "game/ui/widgets/OvalMask.h"

GGStepExecutor::GGStepExecutor(const GGStep& step, LevelCollection& level, const GuideGameEvent& trigger)
    : stepInfo(step), level(level), trigger(trigger), startTimestamp(Clock::Instance().Time()) {}

// ---- Where it points

static std::optional<Vec2> PlaceOf(const Node* node) { return node && node->ActiveInTree() ? std::optional(node->World()) : std::nullopt; }

// The guest's order if it is visible, else null.
static const OrderFrameController* OrderOf(const Customer* guest) {
    // A guest may exist before the order is shown, and then there is no bubble or heart to point
    // at.
    const OrderFrameController* order = guest ? guest->OrderController.Get() : nullptr;
    return order && order->IsShowFood() ? order : nullptr;
}

std::optional<Vec2> GGStepExecutor::Target() const {
    using enum GGHoleBindTypeEnum;
    const DeskController& desk = *level.DeskCtr;
    const CustomerManager& guests = *level.CustomerMgr;
    const GameUIController* hud = level.GameUICtr.Get();
    const ::Customer* first = guests.CustomerBornList.empty() ? nullptr : guests.CustomerBornList.front().get();
    // An area that this kitchen doesn't have counts as a missing target, not as a position.
    auto area = [&desk](int id) { return desk.HaveArea(id) ? std::optional(desk.GetAreaWorldPosById(id)) : std::nullopt; };
    auto heart = [](const ::Customer* guest) {
        const OrderFrameController* order = OrderOf(guest);
        return order ? PlaceOf(order->PraiseTS.Get()) : std::nullopt;
    };
    // Takes the getter and not the node, so that it is called only if there is a HUD. A hidden
    // widget counts as missing.
    auto ofHud = [hud](Node& (GameUIController::*part)() const) { return hud ? PlaceOf(&(hud->*part)()) : std::nullopt; };

    switch (stepInfo.HoleBindType) {
        case FixedArea: return area(stepInfo.HoleBindValue);
        case BurntArea: return area(trigger.BurnAreaId);
        case DropArea:
            if (trigger.GuideEventType == GGEventTypeEnum::FoodBurn && !HoldsBurnt()) return {};   // the player would throw away good food
            return desk.DustbinComponent ? PlaceOf(&desk.DustbinComponent->Owner()) : std::nullopt;
        // The guest who caused the event comes first; the one at the front of the list stands in
        // if there is none.
        case CustomerPatience: return heart(trigger.LeaveCustomer ? trigger.LeaveCustomer.Get() : first);
        case CustomerLike:
        case Customer: return heart(first);
        case CustomerOrder: {
            const OrderFrameController* order = OrderOf(guests.NewestCustomer ? guests.NewestCustomer.get() : first);
            return order ? PlaceOf(&order->Owner()) : std::nullopt;
        }
        case Table: {
            // Tables count from 1, so 3 means index 2. A value of 0 gives -1, which turns into a
            // huge size_t and fails the range check below.
            size_t index = static_cast<size_t>(stepInfo.HoleBindValue - 1);
            const Node* money = index < desk.TableComponents.size() ? desk.TableComponents[index]->GoldRootTs() : nullptr;
            return money ? std::optional(money->World()) : std::nullopt;   // the place exists even without money
        }
        case TipPos: {
            // Looks for a table with at least 1 gold on it; until a guest has paid, the step has
            // no target.
            auto paid = std::ranges::find_if(desk.TableComponents, [](const TableComponent* table) { return table->DishgoldValue >= 1; });
            return paid == desk.TableComponents.end() ? std::nullopt : PlaceOf((*paid)->GoldRootTs());
        }
        case HelperPos: {
            const HelperComponent* helper = HelperManager::Instance().Main();
            return helper ? PlaceOf(&helper->Owner()) : std::nullopt;
        }
        case HandPlatePos: {
            const MasterComponent* chef = MasterComponent::Instance();
            return chef ? std::optional(chef->GetHandPlatePosByAreaId(stepInfo.HoleBindValue)) : std::nullopt;
        }
        case GameIcon: return ofHud(&GameUIController::FlyGoalTS);
        case GameTimeIcon: return ofHud(&GameUIController::GameTimeIconTs);
        case GameCombo: return ofHud(&GameUIController::ComboRootTs);
        case HappyCandyPos: return ofHud(&GameUIController::HappyCandyTS);
        case MysticalFood: return ofHud(&GameUIController::MysticalFoodTS);
        case SkatesTS: return ofHud(&GameUIController::SkatesTS);
        case GameCustomerLeftIcon: return hud ? std::optional(hud->GetResidualCustomerGroupPos()) : std::nullopt;
        case None:
        case SmallFood:                              // these buttons no longer exist
        case BigFood: return {};
    }
    return {};
}

// ---- When it is over

bool GGStepExecutor::EndsWithTap() const {
    // TouchAny is left out because a tap outside the hole ends such a step too, so it can do
    // without a target.
    return stepInfo.FinishType == GGEventTypeEnum::TouchHole || stepInfo.FinishType == GGEventTypeEnum::TouchBigFoodButton;
}

bool GGStepExecutor::IfPassDuration() const { return Clock::Instance().Time() - startTimestamp >= stepInfo.FixedDuration; }

// A chef who stood at the stove has taken the food before this step began to wait for it.
bool GGStepExecutor::HasFood() const {
    const MasterComponent* chef = MasterComponent::Instance();
    return chef && stepInfo.FinishType == GGEventTypeEnum::GetFood &&
           std::ranges::any_of(chef->GetPlateComponents("Default"), [this](const PlateComponent* hand) {
               // A hand without a food id is empty and must not be matched against the list.
               return hand->CurrentFoodId && stepInfo.FinishParm1.Allows(hand->CurrentFoodId);
           });
}

bool GGStepExecutor::HoldsBurnt() const {
    const MasterComponent* chef = MasterComponent::Instance();
    return chef && std::ranges::any_of(chef->GetPlateComponents("Default"), [this](const PlateComponent* hand) {
        const FoodConfig* food = level.MapConfigSet->GetFoodConfigByFoodId(hand->CurrentFoodId);
        return food && FoodHelper::CheckIsFoodScorched(*food);
    });
}

bool GGStepExecutor::IsFinished() const {
    // A DelayEndTime of 0 or less means no limit. With 5, the step ends after 5 seconds, not
    // counting those passed to Wait.
    bool late = stepInfo.DelayEndTime > 0 && Clock::Instance().Time() - startTimestamp >= stepInfo.DelayEndTime;
    // With its target gone, a step that waits for a tap there could never end, so it counts as
    // finished. Steps with another FinishType go on and wait for the target to return.
    bool nothingToTap = EndsWithTap() && HasLostTarget();
    return isStepFinished || late || nothingToTap || HasFood() || stepInfo.FinishType == GGEventTypeEnum::Immediately;
}

void GGStepExecutor::OnGameEvent(GGEventTypeEnum type, int param) {
    using enum GGEventTypeEnum;
    // The type alone isn't enough: FinishParm1 must also accept the id, so that another area or
    // food doesn't end the step.
    if (type != stepInfo.FinishType || !stepInfo.FinishParm1.Allows(param)) return;
    bool tap = type == TouchArea || type == TouchTable;
    // Only touches have to wait for FixedDuration. Other events happen once and would be missed if
    // they were turned away for coming early.
    if (!tap || IfPassDuration()) isStepFinished = true;
}

void GGStepExecutor::OnTouchMaskEvent(GGTouchMaskEnum touch) {
    using enum GGEventTypeEnum;
    bool meant = stepInfo.FinishType == TouchAny || (stepInfo.FinishType == TouchHole && touch == GGTouchMaskEnum::Within);
    // An early tap is dropped, not remembered, so the player has to tap again.
    if (!meant || !IfPassDuration()) return;
    isStepFinished = true;
    if (stepInfo.FinishType == TouchAny) Sound::Instance().PlayEffect("sfx_button_s");   // other taps reach the kitchen, which answers
}
