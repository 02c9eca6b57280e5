/*
 * Turns pointer events into the state and look of controls. Control does the pressing, locking and
 * sinking; Button, Toggle and Slider hand events on to it and add clicks, an on/off state and a
 * dragged value. Set reports a difference through Changed, while SetQuietly updates only state and
 * look. Toggles find each other through their group's list, which they enter when enabled and
 * leave when disabled.
 */
#include "engine/ui/Controls.h"

#include "engine/core/Clock.h"
#include "engine/data/MainLoop.h"
#include "engine/draw/Canvas.h"
#include "engine/motion/Ease.h"

COMPONENT(Button)
COMPONENT(Toggle)
COMPONENT(ToggleGroup)
COMPONENT(Slider)
COLUMNS(Button, interactable, sinks, target, spends)
COLUMNS(Toggle, interactable, sinks, target, on, mark, offMark, group)
COLUMNS(Slider, interactable, sinks, target, value, least, most, whole, vertical, handle, fill)

// ---- Control

void Control::Created() {
    if (!target) target = Owner().Get<Graphic>();
    if (target) target->SetTakesTaps(true);
    ShowLocked();
}

void Control::OnDisabled() {
    // Doesn't use ShowPressed, which would start the spring back: the node gets its full size at
    // once. Up isn't raised, and a later Up of the finger finds `pressed` false and is ignored.
    pressed = false;
    Leave();
    Owner().SetPressFactor(1);
}

bool Control::Interactable() const { return interactable && CanvasGroup::InteractableAt(Owner()); }

void Control::SetInteractable(bool value) {
    if (interactable == value) return;
    interactable = value;
    ShowLocked();
}

void Control::ShowLocked() {
    // Locking in the middle of a press ends it without raising Up. Only the control's own lock
    // makes it pale, not that of a group above.
    if (!interactable) ShowPressed(false);
    if (target) target->SetPale(!interactable);
}

void Control::ShowPressed(bool now) {
    if (pressed == now) return;
    pressed = now;
    // `pressed` is kept even for controls that don't sink, because OnPointer pairs Up with Down by
    // it.
    if (!sinks) return;
    // Starts from the present factor, so letting go halfway turns back from there without a jump.
    sunkFrom = Owner().PressFactor();
    since = 0;
    Join();
}

void Control::Animate() {
    since += Clock::Instance().RealDelta();
    float to = pressed ? 0.93f : 1;
    // Sinking to 0.93 takes 0.06 seconds and springing back 0.22, so 0.03 seconds into a press,
    // part is 0.5.
    float part = since / (pressed ? 0.06f : 0.22f);
    Owner().SetPressFactor(part < 1 ? std::lerp(sunkFrom, to, Eased(pressed ? Ease::OutQuad : Ease::OutBack, part)) : to);
    if (part >= 1) Leave();
}

bool Control::Handles(PointerKind kind) const { return kind == PointerKind::Down || kind == PointerKind::Up || kind == PointerKind::Select; }

void Control::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind == PointerKind::PossibleDrag) event.dragging = true;   // sliders and scroll bars follow the finger from the first unit
    if (kind == PointerKind::Down && Interactable()) {
        ShowPressed(true);
        Down();
    }
    // Asks for `pressed` and not for Interactable, so a control that a group has locked since the
    // press still springs back.
    if (kind == PointerKind::Up && pressed) {
        ShowPressed(false);
        Up();
    }
}

std::optional<float> Control::FractionAt(const PointerEvent& event, bool vertical) const {
    Vec2 local;
    if (!Screen::Instance().ToNode(Owner(), event.position, local)) return {};
    Rect room = Owner().Rect();
    Vec2 size = room.Size();
    // With low.x at -100, a width of 200 and the finger at -50, this gives 0.25. The least size of
    // 1 prevents a division by zero.
    return vertical ? (local.y - room.low.y) / std::max(size.y, 1.0f) : (local.x - room.low.x) / std::max(size.x, 1.0f);
}

// ---- Button

// The moment begins with the next frame, when the player first sees what has changed: this one may take long, since it opens a window.
void Button::IgnoreClicks() {
    // Refuses clicks without limit until the posted function sets the real end. The button may be
    // gone by then, hence the Ref.
    ignoresUntil = INFINITY;
    MainLoop::Instance().Post([button = Ref<Button>(this)] {
        if (button) button->ignoresUntil = Clock::Instance().RealTime() + Pointers::doubleClickTime;
    });
}

void Button::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind == PointerKind::Click || kind == PointerKind::Submit) {
        if (!Interactable() || Clock::Instance().RealTime() < ignoresUntil) return;
        if (spends && event.beganElsewhere) return IgnoreClicks();   // a third quick tap is ignored, too
        Clicked();
    } else if (kind != PointerKind::Down || !Clicked.Empty() || !Down.Empty()) {   // without handlers it is only a picture
        // If Down was held back, `pressed` stays false, so the Up that does arrive here has no
        // effect.
        Control::OnPointer(kind, event);
    }
}

// ---- Toggle

void Toggle::Created() {
    Control::Created();
    // Set would return at once, since `on` already has this value, and the marks would not be
    // updated.
    Turn(on);
}

void Toggle::OnEnabled() {
    // OnDisabled takes the toggle off the list but keeps `group`, so it joins again here. If it is
    // on, those that joined earlier go off.
    if (ToggleGroup* joined = group.Get()) {
        group = nullptr;
        SetGroup(joined);
    }
}

void Toggle::OnDisabled() {
    Control::OnDisabled();
    if (group) std::erase(group->toggles, Ref<Toggle>(this));
}

void Toggle::SetGroup(ToggleGroup* joined) {
    if (group) std::erase(group->toggles, Ref<Toggle>(this));
    group = joined;
    // While not running it only remembers the group; OnEnabled enters it in the list later.
    if (!joined || !Running()) return;
    joined->toggles.emplace_back(this);
    if (!on) return;
    for (const Ref<Toggle>& other : Others())
        if (other) other->Set(false);
}

std::vector<Ref<Toggle>> Toggle::Others() const {
    // A copy, since Set calls handlers that may change the group's list while the caller walks
    // over it.
    std::vector<Ref<Toggle>> others;
    if (group) others = group->toggles;
    std::erase_if(others, [this](const Ref<Toggle>& each) { return each == this; });
    return others;
}

void Toggle::Turn(bool value) {
    on = value;
    if (mark) mark->SetActive(on);
    if (offMark) offMark->SetActive(!on);
}

void Toggle::SetQuietly(bool value) {
    Turn(value);
    if (!on) return;
    for (const Ref<Toggle>& other : Others())
        if (other) other->Turn(false);
}

void Toggle::Set(bool value) {
    if (on == value) return;
    Turn(value);
    // The others report that they are off before this one reports that it is on.
    if (on)
        for (const Ref<Toggle>& other : Others())
            if (other) other->Set(false);
    // A handler of another toggle may have switched this one back meanwhile. That inner call has
    // then reported already, and this report would be out of date.
    if (on == value) Changed(value);
}

void Toggle::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind != PointerKind::Click) return Control::OnPointer(kind, event);
    // This limits only taps: Set(false) from code can leave a group with none on.
    if (!Interactable() || (on && group)) return;
    Set(!on);
}

// ---- Slider

void Slider::Created() {
    Control::Created();
    SetQuietly(value);
}

float Slider::Fraction() const { return most > least ? (value - least) / (most - least) : 0; }

void Slider::SetQuietly(float wanted) {
    // std::clamp requires ends in order, so if `most` is below `least`, the value becomes `least`.
    value = std::clamp(whole ? std::round(wanted) : wanted, least, std::max(least, most));
    Show();
}

void Slider::Set(float wanted) {
    // Compared after rounding and clamping: a whole slider at 2 that is dragged to 2.4 stays at 2
    // and reports nothing.
    float before = value;
    SetQuietly(wanted);
    if (value != before) Changed(value);
}

void Slider::Show() {
    float part = Fraction();
    // Changes the anchors only along the slider's direction. At 0.25, both anchors of the handle
    // are at 0.25, and the filling reaches from 0 to 0.25.
    auto place = [&](Node& node, float from) {
        Vec2 low = node.AnchorLow(), high = node.AnchorHigh();
        (vertical ? low.y : low.x) = from;
        (vertical ? high.y : high.x) = part;
        node.SetAnchors(low, high);
    };
    if (handle) place(*handle, part);
    if (fill) place(*fill, 0);
}

bool Slider::Handles(PointerKind kind) const {
    return kind == PointerKind::Drag || kind == PointerKind::PossibleDrag || Control::Handles(kind);
}

void Slider::OnPointer(PointerKind kind, PointerEvent& event) {
    Control::OnPointer(kind, event);
    if ((kind != PointerKind::Down && kind != PointerKind::Drag) || !Interactable()) return;
    // A press already jumps to the finger. From 10 to 20, a finger at 0.3 sets 13; one dragged
    // past an end stays at that end.
    if (auto part = FractionAt(event, vertical)) Set(least + (most - least) * std::clamp(*part, 0.0f, 1.0f));
}
