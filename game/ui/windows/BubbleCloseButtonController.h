// Lies above everything and takes all taps while a bubble or an animation is shown:
//
//     BubbleCloseButtonController::Open(*this, [this] { HideBubble(); }, 2, true);
#pragma once

#include "engine/core/Component.h"

class BubbleCloseButtonController : public Component {
public:
    // Closes after `seconds` (0: not by itself, or at once without `canClick`), on a tap if `canClick`, or when its owner is hidden,
    // and then calls `done`. If the owner is destroyed it closes without that. Returns false if it is already in use.
    static bool Open(Component& owner, std::function<void()> done, float seconds, bool canClick);
    static void Close();

private:
    static BubbleCloseButtonController& Shared();
    void Created() override;
    void Step() override;
    void EndIfOwnerHidden();
    void End();

    Ref<Component> owner;
    std::function<void()> closeAction;
    float count = 0;          // seconds left; 0 = without end
    bool canClick = false;
};
