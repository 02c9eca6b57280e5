// A bubble that says something about a thing on the screen.
#pragma once

#include "engine/core/Geometry.h"
#include "game/ui/windows/UIWindow.h"

class TipBoxController : public UIWindow {
public:
    static void ShowTipMsg(const std::string& text, Node& at, Vec2 offset = {});
};
