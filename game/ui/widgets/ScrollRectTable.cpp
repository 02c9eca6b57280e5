#include "game/ui/widgets/ScrollRectTable.h"

#include "engine/ui/PointerTriggers.h"

COMPONENT(ScrollRectTable)

void ScrollRectTable::Created() {
    LongList::Created();
    if (!scroll) return;
    auto& triggers = scroll->Owner().GetOrAdd<PointerTriggers>();
    Keep(triggers.On(PointerKind::Wheel).Add([this](PointerEvent& event) { OnWheel(event); }));
    Keep(triggers.On(PointerKind::BeginDrag).Add([this](PointerEvent&) {
        pulled = Pulled::No;
        frontReported = backReported = false;
    }));
    Keep(triggers.On(PointerKind::EndDrag).Add([this](PointerEvent&) {
        Pulled at = std::exchange(pulled, Pulled::No);
        if (at == Pulled::Front && onEndDragFront) onEndDragFront();
        if (at == Pulled::Back && onEndDragBack) onEndDragBack();
    }));
}

// The mouse wheel can't pull the list beyond its ends, so turning it further at an end counts as a pull.
void ScrollRectTable::OnWheel(const PointerEvent& event) {
    if (event.wheel.y > 0 && Scrolled() < 1 && onDragFront) onDragFront();
    if (event.wheel.y < 0 && Scrolled() > MaxScroll() - 1 && onDragBack) onDragBack();
}

void ScrollRectTable::SetData(int count) {
    if (!scroll) return;
    bool right = m_Corner == RightTop || m_Corner == RightBottom, top = m_Corner == LeftTop || m_Corner == RightTop;
    layout = {.vertical = m_Axis == Vertical,
              .corner = {right ? 1.0f : 0.0f, top ? 1.0f : 0.0f},
              .perLine = std::max(m_Unit, 1),
              .gap = m_Spacing,
              .lineAlign = m_Center ? 0.5f : 0.0f,
              .lastAlone = true,
              .cellAlign = std::clamp(m_Align, 0.0f, 1.0f)};
    scroll->SetDirections(m_Axis == Horizontal, m_Axis == Vertical);
    SetCount(count);
}

void ScrollRectTable::Fill(int index, Node& cell) {
    if (onRender) onRender(index, cell);
}

void ScrollRectTable::Release(int index, Node& cell) {
    if (onRelease) onRelease(index, cell);
}

void ScrollRectTable::OnScrolled() {
    float margin = m_Fixed && MaxScroll() == 0 ? 0 : std::clamp(m_Elastic, 0.0f, 0.5f) * ViewLength();
    float front = -Scrolled() - margin, back = Scrolled() - MaxScroll() - margin;
    if (front > 0) ScrollBy(front);
    else if (back > 0) ScrollBy(-back);
    if (!dragging()) return;

    // While held at the limit the list is exactly there, no longer beyond it, but that still counts as pulled.
    auto beyond = [this](float way, Pulled side) { return way > 0 || (pulled == side && way > -1); };
    pulled = beyond(front, Pulled::Front) ? Pulled::Front : beyond(back, Pulled::Back) ? Pulled::Back : Pulled::No;
    if (pulled == Pulled::Front && !std::exchange(frontReported, true) && onDragFront) onDragFront();
    if (pulled == Pulled::Back && !std::exchange(backReported, true) && onDragBack) onDragBack();
}
