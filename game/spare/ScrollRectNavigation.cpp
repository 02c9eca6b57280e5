#include "game/spare/ScrollRectNavigation.h"

#include "engine/core/Layout.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/UiUtils.h"

COMPONENT(ScrollRectNavigation)

void ScrollRectNavigation::FocusOnItem(const Node& item) { ScrollToItem(item, 0); }

void ScrollRectNavigation::ScrollToItem(const Node& item, float time) {
    auto* scroll = Owner().Get<ScrollView>();
    if (!scroll) return;
    moving.Kill();
    Layout::Now();
    Vec2 to = CommonUtils::CalculateHCenterNormalizedPosition(*scroll, item);
    if (time <= 0) return scroll->SetPosition(to);
    moving = Tween::Value(scroll->Position(), to, time, [scroll](Vec2 part) { scroll->SetPosition(part); }).On(*scroll);
}
