// Pointer events of a single node for code elsewhere, such as the window that the node is in:
//
//     auto& triggers = view.NameTransform->GetOrAdd<PointerTriggers>();
//     Keep(triggers.On(PointerKind::Deselect).Add([this](PointerEvent&) { SaveName(); }));
//
// For a node's own behaviour, write a component with PointerHandler. The node gets events only if a graphic in it takes taps.
#pragma once

#include "engine/ui/Pointer.h"

class PointerTriggers : public Component, public PointerHandler {
public:
    Signal<PointerEvent&>& On(PointerKind kind) { return triggers[kind]; }

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;

private:
    std::map<PointerKind, Signal<PointerEvent&>> triggers;
};
