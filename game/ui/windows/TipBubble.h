// Put on the bubble of a tip window. The bubble stays beside the thing that the tip is about, and its child "Tail" points there. The
// next press outside the bubble, or the back key, closes the tip; that press still reaches what is under it. The mouse wheel closes it,
// too, since a list may reuse the thing for another row. The tip also closes with the thing's window, or with the thing if that is in none.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <functional>

class Button;
class UIWindow;

class TipBubble : public Component {
public:
    // Puts the bubble above the node, or below it if there is no room. `offset` moves the point, in the node's space.
    void PointAt(const Node& at, Vec2 offset = {});
    // A tap on the button calls `show`, which opens a tip; a second tap only hides it.
    static void ShowOnTap(Button& button, std::function<void()> show);
    // For this long, no press closes it; later, presses on the thing still don't.
    void Stay(float seconds);

private:
    void Created() override;
    void Step() override;
    void End();
    void LateStep() override;   // follows the thing and the screen's edge

    Ref<const Node> thing;
    Ref<UIWindow> thingWindow;    // the window that contains the thing
    bool thingInWindow = false;   // false if the thing is in no window, as in the dining hall
    Vec2 offset;
    int64_t pointedFrame = -1;    // the frame of PointAt, whose press may have opened the tip
    std::optional<double> staysUntil;
};
