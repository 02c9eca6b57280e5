// What a guide is shown with: the mask with its hole, the assistant who explains, and the finger. They lie above all windows.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"

#include <functional>

class GuideArrow;
class GuideMask;
class GuideNpcSay;
enum class GGTouchMaskEnum;

struct GuideWidgets {
    // Creates them if they don't exist yet. False if their templates are missing.
    bool Make(std::function<void(GGTouchMaskEnum)> touched);
    void Hide();                                     // it gets light only gradually: another step may follow soon

    Ref<GuideMask> Mask;
    Ref<GuideNpcSay> Say;
    Ref<GuideArrow> Arrow;
};
