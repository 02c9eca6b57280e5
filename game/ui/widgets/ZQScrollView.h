// Put beside a scroll view: tells taps from drags, more generously than buttons do. A tap clicks all ZQEmptyButtons under it,
// even those covered by something else in the view.
//
//     <scroll name="MapLevel" horizontal="1" vertical="0"><ZQScrollView/> ... </scroll>
#pragma once

#include "engine/ui/Pointer.h"

class ScrollView;

class ZQScrollView : public Component, public PointerHandler {
public:
    Signal<> OnTapScreen;                            // on each press, whether it becomes a tap or a drag
    bool IsTouched() const { return touched; }
    ScrollView& Scroll() const;

    bool Handles(PointerKind kind) const override { return kind == PointerKind::Down || kind == PointerKind::Up; }
    void OnPointer(PointerKind kind, PointerEvent& event) override;

private:
    void OnDisabled() override { touched = false; }
    void Forward(Vec2 pixel) const;

    bool touched = false;
    double pressTime = 0;
};
