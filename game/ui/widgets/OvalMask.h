// A dark overlay with an oval hole. Reports for each press whether it was in the hole.
#pragma once

#include "engine/ui/Pointer.h"
#include "engine/ui/Spotlight.h"

enum class GGTouchMaskEnum { Within, Outside };

class OvalMask : public Spotlight, public PointerHandler {
public:
    std::function<void(GGTouchMaskEnum, Vec2 pixel)> OnTouchMaskEvent;

    void ChangeTarget(Vec2 center, float width, float height);   // moves the hole, in the mask's own space, and shows the mask
    void Show() { Owner().SetActive(true); }
    void Hide() { Owner().SetActive(false); }
    bool IsTouchMask(Vec2 pixel) const;

    bool Handles(PointerKind kind) const override { return kind == PointerKind::Down; }
    void OnPointer(PointerKind kind, PointerEvent& event) override;
};
