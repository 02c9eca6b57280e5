/*
 * Puts the question whether to leave a level, and makes sure that the answer arrives at most once.
 * Open wraps both callbacks before an event's window gets them; such a window can use Ask to wire
 * its buttons to a single answer.
 */
#include "game/level/events/DiscontinueWarningController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/core/OwnedBy.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"
#include "game/ui/windows/UIWindow.h"

// `stay` or `leave` is called only once, however often the player taps, and not at all if the restaurant has gone.
bool DiscontinueWarningController::Open(LevelCollection& level, std::function<void()> stay, std::function<void()> leave, bool failed) {
    // Both wrapped callbacks share this flag, so after "leave" a tap on "stay" does nothing
    // either.
    auto answered = std::make_shared<bool>(false);
    auto once = [&](std::function<void()> way) {
        std::function<void()> go = [answered, way = std::move(way)] {
            // The flag is set before the call, so a callback that leads back here can't run twice.
            if (!std::exchange(*answered, true) && way) way();
        };
        return level.MapRoot ? std::function<void()>(OwnedBy(*level.MapRoot, go)) : go;
    };
    return ActivityUtils::WarnBeforeLeaving(level, once(std::move(stay)), once(std::move(leave)), failed);
}

void DiscontinueWarningController::LabelButtons(bool failed, const Button& leave, const Button& stay) {
    auto name = [](const Button& button, const char* term) { button.Owner().Find("Text")->Get<Label>()->SetTerm(term); };
    name(leave, "UI_exit_give_up");                  // not "leave": the player may also be restarting
    name(stay, failed ? "UI_exit_chance" : "UI_exit_stay");
}

void DiscontinueWarningController::Ask(UIWindow& window, bool failed, Button& leave, Button& stay, const std::function<void(bool)>& answer) {
    LabelButtons(failed, leave, stay);
    auto end = [&window, answer](bool leaves) {
        window.CloseWindowWithinUIMgr();
        answer(leaves);
    };
    leave.OnClick([end] { end(true); });
    stay.OnClick([end] { end(false); });
    // The qualified call skips any override in the window's own class.
    if (Node* cross = window.UIWindow::BackKeyButton()) cross->Get<Button>()->OnClick([end] { end(false); });
}
