#include "engine/ui/Controls.h"

#include "engine/draw/Canvas.h"

COMPONENT(Button)
COMPONENT(Toggle)
COMPONENT(ToggleGroup)
COMPONENT(Slider)
COLUMNS(Button, interactable, sinks, target)
COLUMNS(Toggle, interactable, sinks, target, on, mark, offMark, group)
COLUMNS(ToggleGroup, canBeOff)
COLUMNS(Slider, interactable, sinks, target, value, least, most, whole, vertical, handle, fill)

// ---- Control

void Control::Created() {
    if (!target) target = Owner().Get<Graphic>();
    if (target) target->SetTakesTaps(true);
    if (!interactable) ShowLocked();
}

void Control::OnDisabled() { ShowPressed(false); }

bool Control::Interactable() const { return interactable && CanvasGroup::InteractableAt(Owner()); }

void Control::SetInteractable(bool value) {
    if (interactable == value) return;
    interactable = value;
    ShowLocked();
}

void Control::ShowLocked() {
    if (!interactable) ShowPressed(false);
    if (target) target->SetAlpha(interactable ? 1 : 0.5f);
}

void Control::ShowPressed(bool now) {
    if (pressed == now) return;
    pressed = now;
    if (!sinks) return;
    if (!bounce.Alive()) restScale = Owner().Scale();
    bounce.Kill();
    if (!Owner().ActiveInTree()) return Owner().SetScale(restScale);
    bounce = now ? Tween::Scale(Owner(), restScale * 0.93f, 0.06f) : Tween::Scale(Owner(), restScale, 0.22f).Ease(Ease::OutBack);
    bounce.RealTime();
}

bool Control::Handles(PointerKind kind) const { return kind == PointerKind::Down || kind == PointerKind::Up || kind == PointerKind::Select; }

void Control::OnPointer(PointerKind kind, PointerEvent&) {
    if (kind == PointerKind::Down && Interactable()) {
        ShowPressed(true);
        Down();
    }
    if (kind == PointerKind::Up && pressed) {
        ShowPressed(false);
        Up();
    }
}

// ---- Button

void Button::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind == PointerKind::Click || kind == PointerKind::Submit) {
        if (Interactable()) Clicked();
    } else {
        Control::OnPointer(kind, event);
    }
}

// ---- Toggle

void Toggle::Created() {
    Control::Created();
    Show();
}

void Toggle::OnEnabled() {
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
    if (!joined || !Running()) return;
    joined->toggles.emplace_back(this);
    if (!on) return;
    for (const Ref<Toggle>& other : std::vector(joined->toggles))
        if (other && other != this) other->Set(false);
}

void Toggle::Show() {
    if (mark) mark->SetActive(on);
    if (offMark) offMark->SetActive(!on);
}

void Toggle::SetQuietly(bool value) {
    on = value;
    Show();
}

void Toggle::Set(bool value) {
    if (on == value) return;
    SetQuietly(value);
    // The others report that they are off before this one reports that it is on.
    if (on && group)
        for (const Ref<Toggle>& other : std::vector(group->toggles))
            if (other && other != this) other->Set(false);
    if (on == value) Changed(value);
}

void Toggle::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind != PointerKind::Click) return Control::OnPointer(kind, event);
    if (!Interactable() || (on && group && !group->canBeOff)) return;
    Set(!on);
}

Toggle* ToggleGroup::Active() const {
    for (const Ref<Toggle>& toggle : toggles)
        if (toggle && toggle->On()) return toggle.Get();
    return nullptr;
}

// ---- Slider

void Slider::Created() {
    Control::Created();
    SetQuietly(value);
}

float Slider::Part() const { return most > least ? (value - least) / (most - least) : 0; }

void Slider::SetRange(float from, float to) {
    least = from;
    most = to;
    Set(value);
}

void Slider::SetQuietly(float wanted) {
    value = std::clamp(whole ? std::round(wanted) : wanted, least, std::max(least, most));
    Show();
}

void Slider::Set(float wanted) {
    float before = value;
    SetQuietly(wanted);
    if (value != before) Changed(value);
}

void Slider::Show() {
    float part = Part();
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
    Vec2 local;
    if (!Screen::Instance().ToNode(Owner(), event.position, local)) return;
    Rect room = Owner().Rect();
    float part = vertical ? (local.y - room.low.y) / std::max(room.Size().y, 1.0f) : (local.x - room.low.x) / std::max(room.Size().x, 1.0f);
    Set(least + (most - least) * std::clamp(part, 0.0f, 1.0f));
}
