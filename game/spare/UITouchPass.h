// On something that lies over controls and takes taps without wanting them, such as a decoration: hands each event on to the
// first thing under it. Never from one of these to another one.
#pragma once

#include "engine/ui/Pointer.h"

class UITouchPass : public Component, public PointerHandler {
public:
    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;

    // Returns who got it; none when the thing below takes taps but does not want this.
    Node* PassEvent(PointerKind kind, PointerEvent& event);

private:
    void BeginDrag(PointerEvent& event);

    Ref<Node> pressed, CacheSceneNode;               // who got the press, and who gets the drag
};
