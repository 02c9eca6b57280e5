#include "game/ui/widgets/OvalMask.h"

COMPONENT(OvalMask)

void OvalMask::ChangeTarget(Vec2 center, float width, float height) {
    SetHole(center, {width / 2, height / 2});
    Show();
}

bool OvalMask::IsTouchMask(Vec2 pixel) const {
    Vec2 point;
    return Screen::Instance().ToNode(Owner(), pixel, point) && InHole(point);
}

void OvalMask::OnPointer(PointerKind, PointerEvent& event) {
    if (OnTouchMaskEvent) OnTouchMaskEvent(IsTouchMask(event.position) ? GGTouchMaskEnum::Within : GGTouchMaskEnum::Outside, event.position);
}
