// What a guide is shown with: the dark with its hole, who explains, and the finger. They lie above all windows.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"

#include <functional>

class GuideArrow;
class GuideMask;
class GuideNpcSay;
enum class GGTouchMaskEnum;

struct GuideWidgets {
    // When there are none yet. False when their templates are missing.
    bool Make(std::function<void(GGTouchMaskEnum)> touched);
    void Hide();

    Ref<GuideMask> Mask;
    Ref<GuideNpcSay> Say;
    Ref<GuideArrow> Arrow;
};
