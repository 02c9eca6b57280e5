/*
 * Scrolls a content node behind a viewport and keeps its scroll bars in step. A drag places the
 * content directly, while the wheel only changes `velocity`; LateStep turns that into movement,
 * brings the content back from beyond its ends and reports changes. Bars and view drive each
 * other: a bar's Changed moves the content, and UpdateBars answers with SetQuietly, which raises
 * no Changed and so ends the circle. Scroll positions are fractions of the hidden part, with 0 at
 * the left or bottom.
 */
#include "engine/ui/ScrollView.h"

#include "engine/core/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/motion/Glide.h"

template <>
struct ColumnWords<ScrollEdge> {
    static constexpr std::string_view words[] = {"elastic", "clamped", "free"};
};

COMPONENT(ScrollBar)
COMPONENT(ScrollView)
COLUMNS(ScrollBar, interactable, sinks, target, value, vertical, handle)
COLUMNS(ScrollView, content, viewport, horizontalBar, verticalBar, horizontal, vertical, inertia, edge, taps)

// ---- ScrollBar

void ScrollBar::Created() {
    sinks = false;
    Control::Created();
    Show();
}

void ScrollBar::Show() {
    // When practically everything is visible, there is nothing to scroll and the bar hides.
    Owner().SetShown(part < 0.999f);
    if (!handle) return;
    // The handle's start travels over what the handle leaves free. With part 0.25 and value 0.5 it
    // reaches from 0.375 to 0.625.
    float from = value * (1 - part), to = from + part;
    handle->SetAnchors(vertical ? Vec2{0, from} : Vec2{from, 0}, vertical ? Vec2{1, to} : Vec2{to, 1});
}

void ScrollBar::SetQuietly(float wanted, float size) {
    // Elastic content reports positions beyond 0 and 1 while it is pulled; the bar stays at its
    // end. The lower limit for the size keeps the handle from vanishing with very long content.
    value = std::clamp(wanted, 0.0f, 1.0f);
    part = std::clamp(size, 0.05f, 1.0f);
    Show();
}

void ScrollBar::Set(float wanted) {
    float before = value;
    SetQuietly(wanted, part);
    // Compares the clamped values, so dragging on past the end raises nothing.
    if (value != before) Changed(value);
}

bool ScrollBar::Handles(PointerKind kind) const {
    // Claiming Drag makes the bar the dragged node, so a scroll view above it doesn't move with
    // the finger.
    return kind == PointerKind::Drag || kind == PointerKind::PossibleDrag || Control::Handles(kind);
}

void ScrollBar::OnPointer(PointerKind kind, PointerEvent& event) {
    Control::OnPointer(kind, event);
    // A full-length handle has no way to go, and the division below would be by zero.
    if ((kind != PointerKind::Down && kind != PointerKind::Drag) || !Interactable() || part >= 1) return;
    std::optional<float> at = FractionAt(event, vertical);
    if (!at) return;
    if (kind == PointerKind::Down) {
        float from = value * (1 - part);
        grip = *at >= from && *at <= from + part ? *at - from : part / 2;   // beside the handle: it jumps under the finger
    }
    // With part 0.2 and value 0.5 the handle begins at 0.4. A press at 0.45 gives a grip of 0.05
    // and leaves the value at 0.5; one at 0.9 gives a grip of 0.1 and sets it to 1.
    Set((*at - grip) / (1 - part));
}

// ---- ScrollView

void ScrollView::Created() {
    content = Content();
    auto follow = [this](Ref<ScrollBar>& bar, bool across) {
        if (!bar) return;
        Keep(bar->Changed.Add([this, across](float part) {
            if (across) SetHorizontal(part);
            else SetVertical(part);
        }));
    };
    follow(horizontalBar, true);
    follow(verticalBar, false);
}

void ScrollView::OnDisabled() {
    // Drag events that still arrive are ignored from here on, and the content doesn't glide on
    // when the view is enabled again.
    dragging = false;
    velocity = {};
}

void ScrollView::SetDirections(bool across, bool up) {
    horizontal = across;
    vertical = up;
}

Rect ScrollView::ContentArea() const {
    if (!content) return {};
    return content->MapTo(Viewport()).MapBounds(content->Rect());
}

// Content that is stretched to the view's width or height begins at the left or at the top.
Vec2 ScrollView::RestingPosition() const {
    if (!content) return {0, 1};
    Vec2 low = content->AnchorLow(), high = content->AnchorHigh();
    return {low.x == high.x ? low.x : 0, low.y == high.y ? low.y : 1};
}

// The correction the content needs once it has moved by `moved`; zero while it covers the view.
// For a view from 0 to 100 and content from 30 to 330, low is -30 and high -230, so it must go
// back by 30. Smaller content is placed by its resting position instead.
Vec2 ScrollView::Overscroll(Vec2 moved) const {
    Rect view = Viewport().Rect(), area = ContentArea();
    Vec2 low = view.low - area.low - moved, high = view.high - area.high - moved, rest = RestingPosition();
    auto lack = [](float low, float high, float rest) {
        if (low <= high) return std::lerp(low, high, rest);   // it fits
        return low < 0 ? low : high > 0 ? high : 0;
    };
    return {horizontal ? lack(low.x, high.x, rest.x) : 0, vertical ? lack(low.y, high.y, rest.y) : 0};
}

Vec2 ScrollView::Position() const {
    Rect view = Viewport().Rect(), area = ContentArea();
    Vec2 hidden = area.Size() - view.Size(), rest = RestingPosition();
    // Content from -50 to 150 in a view from 0 to 100 hides 100 and gives 0.5. Where nothing is
    // hidden, the resting position avoids a division by nearly zero.
    return {hidden.x > 0.01f ? (view.low.x - area.low.x) / hidden.x : rest.x, hidden.y > 0.01f ? (view.low.y - area.low.y) / hidden.y : rest.y};
}

void ScrollView::SetPosition(Vec2 part) {
    if (!content) return;
    Rect view = Viewport().Rect(), area = ContentArea();
    Vec2 hidden = area.Size() - view.Size(), move;
    // The reverse of Position; an axis with nothing hidden stays where it is.
    if (hidden.x > 0.01f) move.x = view.low.x - part.x * hidden.x - area.low.x;
    if (hidden.y > 0.01f) move.y = view.low.y - part.y * hidden.y - area.low.y;
    content->SetAnchored(content->Anchored() + move);
}

void ScrollView::Shift(Vec2 by) {
    if (!content) return;
    content->SetAnchored(content->Anchored() + by);
    // The remembered places move along, so a drag under way doesn't jump back and LateStep doesn't
    // take the shift for speed.
    contentAtGrab += by;
    lastContent += by;
}

void ScrollView::MoveContent(Vec2 to) {
    Vec2 from = content->Anchored();
    content->SetAnchored({horizontal ? to.x : from.x, vertical ? to.y : from.y});
}

bool ScrollView::PointerAt(const PointerEvent& event, Vec2& at) const { return Screen::Instance().ToNode(Viewport(), event.position, at); }

bool ScrollView::Handles(PointerKind kind) const {
    switch (kind) {
    case PointerKind::PossibleDrag: case PointerKind::BeginDrag: case PointerKind::Drag: case PointerKind::EndDrag: case PointerKind::Wheel:
        return true;
    default: return false;
    }
}

void ScrollView::OnPointer(PointerKind kind, PointerEvent& event) {
    // The methods called below use `content` without testing it.
    if (!content || !CanvasGroup::InteractableAt(Owner())) return;
    switch (kind) {
    case PointerKind::PossibleDrag:
        if (TooFastToAim()) {
            // The pressed node has already had its Down, so it needs an Up. Clearing `pressed`
            // then tells Pointers::Press to drop the click: the touch only stops the list.
            Pointers::Send(event.pressed.Get(), PointerKind::Up, event);
            event.pressed = nullptr;
        }
        Stop();
        break;
    case PointerKind::BeginDrag: BeginDrag(event); break;
    case PointerKind::Drag: Drag(event); break;
    case PointerKind::EndDrag: EndDrag(event); break;
    case PointerKind::Wheel: Wheel(event); break;
    default: break;
    }
}

void ScrollView::BeginDrag(PointerEvent& event) {
    finger = event.finger;
    // Taken where the drag begins, not where the press did, so the content doesn't jump by the
    // distance that started the drag.
    dragging = PointerAt(event, grabbedAt);
    contentAtGrab = content->Anchored();
}

void ScrollView::Drag(PointerEvent& event) {
    Vec2 at;
    if (!dragging || event.finger != finger || !PointerAt(event, at)) return;
    // Reckoned from the grab rather than from the last event, so the lag beyond the ends doesn't
    // add up.
    Vec2 to = contentAtGrab + at - grabbedAt;
    Vec2 lack = Overscroll(to - content->Anchored());
    Vec2 view = Viewport().Size();
    // Beyond its ends, elastic content lags behind the finger, more so the farther it is pulled.
    auto lag = [this](float beyond, float room) {
        if (edge == ScrollEdge::Free || beyond == 0 || room <= 0) return 0.0f;
        if (edge == ScrollEdge::Clamped) return beyond;
        float pulled = std::abs(beyond);
        // The shown excess approaches the view's size but never reaches it: in a view of 1000
        // units, a pull of 100 shows about 52 and one of 1000 about 355. The result is the part to
        // take back, with the sign of `beyond`.
        return std::copysign(pulled - room * (1 - 1 / (pulled * 0.55f / room + 1)), beyond);
    };
    MoveContent(to + Vec2{lag(lack.x, view.x), lag(lack.y, view.y)});
}

void ScrollView::EndDrag(PointerEvent& event) {
    if (event.finger != finger) return;
    dragging = false;
    // A quick flick can begin and end in one frame, before the late step has measured its speed.
    float delta = Clock::Instance().RealDelta();
    // The same as one blending step of LateStep from zero speed: at 60 frames per second, 60 units
    // give 600 per second.
    if (velocity == Vec2{} && delta > 0) velocity = (content->Anchored() - lastContent) * std::min(1 / delta, 10.0f);
}

void ScrollView::Wheel(PointerEvent& event) {
    bool sideways = std::abs(event.wheel.x) > std::abs(event.wheel.y);   // on a touchpad, no movement is quite straight
    // A view that scrolls only sideways also obeys an ordinary wheel, by taking whichever axis
    // moved more.
    Vec2 by = vertical ? Vec2{0, -event.wheel.y} : Vec2{sideways ? -event.wheel.x : event.wheel.y, 0};
    // The player turns back: a whole notch stops the list. A finger that slips a little as it leaves a touchpad does not.
    if (by.x * velocity.x + by.y * velocity.y < 0) velocity = velocity * std::max(1 - by.Length(), 0.0f);
    velocity += by * 300;
}

void ScrollView::LateStep() {
    if (!content) return;
    float delta = Clock::Instance().RealDelta();
    Vec2 at = content->Anchored();
    if (delta > 0 && dragging) {
        // Blends in a sixth of the new speed at 60 frames per second. A finger that rests before
        // it lifts thus lets the speed die away.
        velocity = Lerp(velocity, (at - lastContent) / delta, std::min(1.0f, delta * 10));
    } else if (delta > 0) {
        bool atOnce = edge == ScrollEdge::Clamped || Viewport().Size() != lastView.Size();   // resized, not pulled
        Vec2 step = atOnce ? velocity * delta : Vec2{};   // looks ahead: what is behind the end must not show even for a frame
        Vec2 lack = edge == ScrollEdge::Free ? Vec2{} : Overscroll(step);
        auto settle = [&](float position, float beyond, float& speed) {
            // If the step would be 8 and overshoots by 3, `beyond` is -3 and the content moves 5,
            // exactly to its end, with its speed gone.
            if (beyond != 0 && atOnce) return position + std::exchange(speed, 0.0f) * delta + beyond;
            if (beyond != 0) return Glide(position, position + beyond, speed, 0.1f, delta);
            if (!inertia || std::abs(speed) < 1) speed = 0;
            // Raised to the frame's time, so the speed falls to 13.5% within a second at any frame
            // rate.
            speed *= std::pow(0.135f, delta);
            return position + speed * delta;
        };
        MoveContent({settle(at.x, lack.x, velocity.x), settle(at.y, lack.y, velocity.y)});
    }
    lastContent = content->Anchored();
    Rect area = ContentArea(), view = Viewport().Rect();
    if (area == lastArea && view == lastView) return;
    // Stored before UpdateBars, which reads both.
    lastArea = area;
    lastView = view;
    UpdateBars();
    Changed(Position());
}

void ScrollView::UpdateBars() {
    Vec2 position = Position(), all = lastArea.Size(), seen = lastView.Size();
    // The handle's size is the visible share: 100 of 400 units give 0.25. Empty content counts as
    // fully visible, which hides the bar.
    if (horizontalBar) horizontalBar->SetQuietly(position.x, all.x > 0 ? seen.x / all.x : 1);
    if (verticalBar) verticalBar->SetQuietly(position.y, all.y > 0 ? seen.y / all.y : 1);
}
