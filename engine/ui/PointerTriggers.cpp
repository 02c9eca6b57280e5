/*
 * Passes pointer events to signals; a kind without listeners isn't handled, so it climbs to the
 * parents.
 */
#include "engine/ui/PointerTriggers.h"

COMPONENT(PointerTriggers)

bool PointerTriggers::Handles(PointerKind kind) const {
    auto found = triggers.find(kind);
    return found != triggers.end() && !found->second.Empty();
}

void PointerTriggers::OnPointer(PointerKind kind, PointerEvent& event) { triggers[kind](event); }
