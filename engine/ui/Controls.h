// The controls that players press: buttons, toggles and sliders.
//
//     view.BuyButton->OnClick([this] { Buy(); });
//     view.BuyButton->SetInteractable(price <= coins);
#pragma once

#include "engine/draw/Graphic.h"
#include "engine/motion/Animations.h"
#include "engine/ui/Pointer.h"

// What all controls share: they can be locked, also by a group above, and change their look when pressed. Neither touches the
// node's scale or the picture's tint, which stay free for animations.
class Control : public Component, public PointerHandler, public Animated {
public:
    void SetInteractable(bool value);
    bool Interactable() const;                  // false if it or a group above is locked
    Signal<> Down, Up;                          // pressed and let go

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;

protected:
    void Created() override;
    void OnDisabled() override;
    // Where the finger is along this node, 0 to 1 or beyond; nullopt if the node is scaled to nothing.
    std::optional<float> FractionAt(const PointerEvent& event, bool vertical) const;

    bool interactable = true, sinks = true;
    Ref<Graphic> target;                        // the graphic that turns pale while locked; by default the node's own

private:
    void ShowPressed(bool now);
    void ShowLocked();
    void Animate() override;                    // sinks, or springs back
    bool Settling() const override { return true; }
    bool pressed = false;
    float sunkFrom = 1, since = 0;
};

class Button : public Control {
public:
    ColumnList Columns() const override;
    Signal<> Clicked;
    // The handler lasts as long as the button.
    void OnClick(std::function<void()> handler) { Clicked.Add(std::move(handler)).Forever(); }
    // Ignores clicks for a moment. For when its offer has changed: the rest of a double click isn't meant for the new one.
    void IgnoreClicks();

    bool Handles(PointerKind kind) const override { return kind == PointerKind::Click || kind == PointerKind::Submit || Control::Handles(kind); }
    void OnPointer(PointerKind kind, PointerEvent& event) override;

private:
    bool spends = false;                        // ignores the second half of a double click that began elsewhere
    double ignoresUntil = 0;                    // a Clock::RealTime
};

class ToggleGroup;

class Toggle : public Control {
public:
    ColumnList Columns() const override;
    Signal<bool> Changed;

    bool On() const { return on; }
    void Set(bool value);                       // reports a change, as a tap does
    void SetQuietly(bool value);                // raises no Changed, here or on others in its group that go off
    void SetGroup(ToggleGroup* value);          // if this one is on, the others in the group go off

    bool Handles(PointerKind kind) const override { return kind == PointerKind::Click || Control::Handles(kind); }
    void OnPointer(PointerKind kind, PointerEvent& event) override;

protected:
    void Created() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class ToggleGroup;
    void Turn(bool value);                      // changes only this one
    std::vector<Ref<Toggle>> Others() const;
    bool on = false;
    Ref<Node> mark, offMark;                    // shown while it is on, and while it is off
    Ref<ToggleGroup> group;
};

// Of these toggles at most one is on; the one that is on cannot be tapped off.
class ToggleGroup : public Component {
    friend class Toggle;
    std::vector<Ref<Toggle>> toggles;
};

// A value between two ends, dragged or set. The handle moves along this node's rectangle, and the filling ends at the handle.
class Slider : public Control {
public:
    ColumnList Columns() const override;
    Signal<float> Changed;

    float Value() const { return value; }
    void Set(float wanted);                     // clamped; reports only a change
    void SetQuietly(float wanted);
    float Fraction() const;                     // 0 to 1 of the way

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;

protected:
    void Created() override;
    void Resized() override { Show(); }

private:
    void Show();
    float value = 0, least = 0, most = 1;
    bool whole = false, vertical = false;
    Ref<Node> handle, fill;
};
