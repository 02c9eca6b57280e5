#include "game/ui/windows/BubbleCloseButtonController.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/ui/Controls.h"
#include "game/ui/windows/UIRoot.h"

COMPONENT(BubbleCloseButtonController)

BubbleCloseButtonController& BubbleCloseButtonController::Shared() {
    return *UIRoot::Instance().Owner().GetBelow<BubbleCloseButtonController>();
}

void BubbleCloseButtonController::Created() {
    Owner().GetBelow<Button>()->OnClick([this] {
        if (canClick) End();
    });
}

bool BubbleCloseButtonController::Open(Component& owner, std::function<void()> done, float seconds, bool canClick) {
    BubbleCloseButtonController& shared = Shared();
    shared.EndIfOwnerHidden();
    if (shared.Owner().Active() && shared.owner) {
        Log::Warning("BubbleCloseButtonController已经打开了，无法打开");   // "is open already and can't be opened"
        return false;
    }
    shared.owner = owner;
    shared.closeAction = std::move(done);
    shared.count = canClick || seconds != 0 ? seconds : 0.1f;
    shared.canClick = canClick;
    shared.Owner().SetActive(true);
    return true;
}

void BubbleCloseButtonController::Close() {
    if (Shared().Owner().Active()) Shared().End();
}

// The owner is hidden if its window was closed with the back key; that window can open again.
void BubbleCloseButtonController::EndIfOwnerHidden() {
    if (owner && !owner->Owner().ActiveInTree()) End();
}

void BubbleCloseButtonController::Step() {
    EndIfOwnerHidden();
    if (!owner) return Owner().SetActive(false);
    if (count > 0 && (count -= Clock::Instance().Delta()) <= 0) End();
}

// Closes before the action runs, because the action may open it again.
void BubbleCloseButtonController::End() {
    Owner().SetActive(false);
    std::function<void()> action = std::exchange(closeAction, {});
    if (action && std::exchange(owner, {})) action();
}
