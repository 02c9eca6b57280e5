/*
 * Carries out a guide's steps on the level's desk, guests and combo. A step that changes something
 * for a while also stores, under a key of action type and area id, the function that reverses it.
 * A matching resume step runs that function early, and UndoAll runs whatever is left. Steps that
 * store nothing, such as adding food to a plate, aren't reversed.
 */
#include "game/level/guide/GuideActions.h"

#include "game/level/customers/CustomerManager.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/CookComponent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/roles/ComboManager.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"

void GuideActions::Do(const GGStep& step, LevelCollection& level, const GuideGameEvent& trigger) {
    using enum GGStepActionTypeEnum;
    // The stored functions keep references to these parts of the kitchen, so they must run or be
    // forgotten before it is destroyed.
    DeskController& desk = *level.DeskCtr;
    CustomerManager& guests = *level.CustomerMgr;
    ComboManager& combo = *level.ComboMgr;
    const std::vector<int>& values = step.ActionParm1.values;
    int value = values.empty() ? 0 : values.front();
    // Null when the step has no values, so a missing id isn't looked up as area 0. Cases that need
    // an area then do nothing.
    BaseComponent* area = values.empty() ? nullptr : desk.GetAreaById(value);
    auto* stove = dynamic_cast<CookComponent*>(area);

    switch (step.ActionType) {
        case PauseGame:
            GameEventDispatcher::Dispatch(GamePauseEvent{});
            return Hold({PauseGame, 0}, [] { GameEventDispatcher::Dispatch(GameResumeEvent{}); });
        case ResumeGame: return Release({PauseGame, 0});
        case PauseArea:
            if (!area) return;
            area->Pause();
            // The area's id is part of the key, so several areas can be held at once: pausing 3
            // and 5 leaves two entries, and ResumeArea with 3 releases just that one.
            return Hold({PauseArea, value}, [area] { area->Resume(); });
        case ResumeArea: return Release({PauseArea, value});
        case PauseAllArea:
            for (CookComponent* cook : desk.CookComponents) cook->Pause();
            return Hold({PauseAllArea, 0}, [&desk] { for (CookComponent* cook : desk.CookComponents) cook->Resume(); });
        case ResumeAllArea: return Release({PauseAllArea, 0});
        case PauseCustomerQueue:
            guests.PauseQueueTick();
            return Hold({PauseCustomerQueue, 0}, [&guests] { guests.ResumeQueueTick(); });
        case ResumeCustomerQueue: return Release({PauseCustomerQueue, 0});
        case PauseCustomer:
            guests.PauseCustomerTick();
            return Hold({PauseCustomer, 0}, [&guests] { guests.ResumeCustomerTick(); });
        case ResumeCustomer: return Release({PauseCustomer, 0});
        case PauseCombo:
            combo.Pause();
            return Hold({PauseCombo, 0}, [&combo] { combo.Resume(); });
        case ResumeCombo: return Release({PauseCombo, 0});
        case SetCustomerCount:
            if (values.empty()) return;
            guests.CustomerMaxCount = value;
            return Hold({SetCustomerCount, 0}, [&guests] { guests.ReSetCustomerMaxCount(); });
        case FixCustomerPositionIndex:               // one guest, at this seat
            // Zero or no value ends an earlier fixing instead of starting one.
            if (value < 1) return Release({FixCustomerPositionIndex, 0});
            desk.FixedCustomerPositionIndex = value;
            guests.CustomerMaxCount = 1;
            return Hold({FixCustomerPositionIndex, 0}, [&desk, &guests] {
                desk.FixedCustomerPositionIndex = 0;
                guests.ReSetCustomerMaxCount();
            });

        case SetCustomerPatience:                    // only during the guide: a player who skips it loses no hearts
            if (values.empty()) return;
            guests.SetCustomerPatience(value);
            return Hold({SetCustomerPatience, 0}, [&guests] { guests.UseBigFood(); });
        case RecoverWastedFood:
            if (BaseComponent* place = desk.GetAreaById(trigger.DropAreaId)) place->RecoverDropFood(trigger.DropFoodId);
            return;
        case ForceProduceCustomer: return guests.ForceProduceCustomer(value);
        case ForceProduceFood:
            for (int food : values) desk.AddChildFoodToPlate(food);
            return;
        case CookAreaInstantWork:
            if (stove) stove->InstantWorkForGameGuide();
            return;
        case SetCookTime:
            if (stove && step.ActionParm2) stove->SetSpecialPhaseTime(0, *step.ActionParm2);
            return;
        case None:
        case ShowSmallCakeButton:                    // these buttons no longer exist
        case ShowBigCakeButton: return;
    }
}

// `what` must stay a copy: UndoAll passes the key inside the very entry that is erased here.
void GuideActions::Release(Held what) {
    auto found = held.find(what);
    if (found == held.end()) return;
    // The function is taken out and its entry erased before it runs, so the map is already up to
    // date if the function leads back here.
    std::function<void()> release = std::move(found->second);
    held.erase(found);
    release();
}

// Looks up the first entry afresh each time, because Release erases it. The order is that of the
// keys, not that of the steps.
void GuideActions::UndoAll() {
    while (!held.empty()) Release(held.begin()->first);
}
