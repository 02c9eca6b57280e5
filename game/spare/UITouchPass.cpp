#include "game/spare/UITouchPass.h"

#include "engine/draw/Graphic.h"

COMPONENT(UITouchPass)

bool UITouchPass::Handles(PointerKind kind) const {
    switch (kind) {
    case PointerKind::Exit: case PointerKind::Select: case PointerKind::Deselect: case PointerKind::Submit: case PointerKind::Move:
        return false;                                // these events have no position
    default: return true;
    }
}

Node* UITouchPass::PassEvent(PointerKind kind, PointerEvent& event) {
    for (const Screen::Hit& hit : Pointers::Instance().HitsAt(event.position)) {
        Node& node = hit.graphic->Owner();
        if (node.IsBelow(Owner())) continue;
        Node* handler = Pointers::HandlerAt(&node, kind);
        if (!handler || handler->Get<UITouchPass>()) return nullptr;
        Pointers::Send(handler, kind, event);
        return handler;
    }
    return nullptr;
}

void UITouchPass::OnPointer(PointerKind kind, PointerEvent& event) {
    switch (kind) {
    case PointerKind::Down:
        pressed = PassEvent(kind, event);
        if (pressed) Pointers::Instance().Select(Pointers::HandlerAt(pressed.Get(), PointerKind::Select));
        break;
    case PointerKind::Up: Pointers::Send(pressed.Get(), kind, event); break;
    case PointerKind::Click:
        if (pressed) PassEvent(kind, event);
        break;
    case PointerKind::PossibleDrag: cacheSceneNode = PassEvent(kind, event); break;
    case PointerKind::BeginDrag: BeginDrag(event); break;
    case PointerKind::Drag: Pointers::Send(cacheSceneNode.Get(), kind, event); break;
    case PointerKind::EndDrag: Pointers::Send(std::exchange(cacheSceneNode, nullptr).Get(), kind, event); break;
    default: PassEvent(kind, event); break;
    }
}

// A list below takes the press away from its button when a drag begins, as it would with nothing above.
void UITouchPass::BeginDrag(PointerEvent& event) {
    if (!cacheSceneNode) return;
    Pointers::Send(cacheSceneNode.Get(), PointerKind::BeginDrag, event);
    if (cacheSceneNode != pressed) Pointers::Send(std::exchange(pressed, nullptr).Get(), PointerKind::Up, event);
}
