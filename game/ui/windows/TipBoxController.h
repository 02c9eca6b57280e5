// A bubble that says something about a thing on the screen.
#pragma once

#include "engine/core/Geometry.h"
#include "game/ui/windows/UIWindow.h"
#include "views/TipBoxView.h"

class Button;

class TipBoxController : public WindowOf<TipBoxView> {
public:
    // `text` is in the player's language; `offset` is from the centre of `at`, in its space.
    static void ShowTipMsg(const std::string& text, const Node& at, Vec2 offset = {});
    static void ShowOnTap(Button& button, const std::string& text);   // beside the button; a second tap hides it
};
