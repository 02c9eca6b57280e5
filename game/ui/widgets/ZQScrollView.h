// Beside a scroll view: tells a tap from a drag, more generously than buttons do. All ZQEmptyButtons under a tap answer to it,
// also those that something else lies over.
//
//     <scroll name="MapLevel" horizontal="1" vertical="0"><ZQScrollView/> ... </scroll>
#pragma once

#include "engine/ui/Pointer.h"

class ScrollView;

class ZQScrollView : public Component, public PointerHandler {
public:
    Signal<> OnTapScreen;                            // pressed, whatever becomes of it
    bool IsTouched() const { return touched; }
    ScrollView& Scroll() const;

    bool Handles(PointerKind kind) const override { return kind == PointerKind::Down || kind == PointerKind::Up; }
    void OnPointer(PointerKind kind, PointerEvent& event) override;

private:
    void OnDisabled() override { touched = false; }
    void Forward(Vec2 pixel) const;

    bool touched = false;
    double since = 0;
};
