// On the bubble of a tip's window: it stands at the thing that it tells about, and the next press beside it, or the back key, ends
// the window. That press still reaches what lies there. It also goes with the thing's window. Its child "Tail" points at the thing.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class UIWindow;

class TipBubble : public Component {
public:
    // Above the node, or below it when there is no room; `offset` moves the point, in the node's own space.
    void PointAt(const Node& at, Vec2 offset = {});

private:
    void Created() override;
    void Step() override;
    void End();
    void LateStep() override;   // it stays there when the thing or the screen's edge moves

    Ref<const Node> thing;
    Ref<UIWindow> below;        // the window in which it is
    bool hasBelow = false;      // the dining hall is none
    Vec2 offset;
    int64_t pointedIn = -1;     // the frame, whose press has opened it perhaps
};
