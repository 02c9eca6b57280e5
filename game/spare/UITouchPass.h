// Put on something that covers controls and takes their taps, such as a decoration: passes each event on to the first node under
// it, but never to another UITouchPass.
#pragma once

#include "engine/ui/Pointer.h"

class UITouchPass : public Component, public PointerHandler {
public:
    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;

    // Returns the node that received the event; null if the one below takes taps but doesn't handle this event.
    Node* PassEvent(PointerKind kind, PointerEvent& event);

private:
    void BeginDrag(PointerEvent& event);

    Ref<Node> pressed, cacheSceneNode;               // the nodes that received the press and the drag
};
