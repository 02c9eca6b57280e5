// A dimmed sheet with an oval hole that tells whether a press has met the hole.
#pragma once

#include "engine/ui/Pointer.h"
#include "engine/ui/Spotlight.h"

enum class GGTouchMaskEnum { Within, Outside };

class OvalMask : public Spotlight, public PointerHandler {
public:
    std::function<void(GGTouchMaskEnum, Vec2 pixel)> OnTouchMaskEvent;

    void ChangeTarget(Vec2 center, float width, float height);   // in its own space; shows it
    void Show() { Owner().SetActive(true); }
    void Hide() { Owner().SetActive(false); }
    bool IsTouchMask(Vec2 pixel) const;

    bool Handles(PointerKind kind) const override { return kind == PointerKind::Down; }
    void OnPointer(PointerKind kind, PointerEvent& event) override;
};
