// A bubble that says something about a thing on the screen.
#pragma once

#include "engine/core/Geometry.h"
#include "game/ui/windows/UIWindow.h"
#include "views/TipBoxView.h"

class TipBoxController : public WindowOf<TipBoxView> {
public:
    // In the player's language. `offset` from the thing's own middle, in its space.
    static void ShowTipMsg(const std::string& text, const Node& at, Vec2 offset = {});
};
