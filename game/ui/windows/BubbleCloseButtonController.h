// Takes all taps, above everything, while a bubble or a short film is shown:
//
//     BubbleCloseButtonController::Open(*this, [this] { HideBubble(); }, 2, true);
#pragma once

#include "engine/core/Component.h"

class BubbleCloseButtonController : public Component {
public:
    // It goes after `seconds` (0: not by itself, or at once when it cannot be tapped), or with a tap when `canClick`, and then
    // calls `done`, also when its owner is hidden; with its owner it goes silently. While one is open a second one is refused.
    static bool Open(Component& owner, std::function<void()> done, float seconds, bool canClick);
    static void Close();

private:
    static BubbleCloseButtonController& Shared();
    void Created() override;
    void Step() override;
    void LeaveHidden();
    void End();

    Ref<Component> owner;
    std::function<void()> mAction;
    float Count = 0;          // seconds left; 0 = without end
    bool CanClick = false;
};
