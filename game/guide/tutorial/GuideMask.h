// Darkens everything but a hole, which is wide at first and closes around its target. The mask takes every press, also those in
// the hole, and tells OnTouchMaskEvent whether it was inside or outside.
#pragma once

#include "game/ui/widgets/OvalMask.h"

class UIWindow;

class GuideMask : public OvalMask {
public:
    static GuideMask* Create(Node& parent);                 // hidden; null when its template is missing

    // In canvas units of the parent. `transparent`: doesn't darken, only takes presses. `delay`: seconds until it gets dark.
    void ChangeTarget(Vec2 center, Vec2 halfSize, bool transparent, float delay);
    void Follow(Vec2 center, Vec2 halfSize);                // for a target that moves or grows
    void Leave();                                           // takes no more presses, and lightens until it gets another target
    bool HasTarget() const { return Owner().Active() && !leaving; }
    void SetCircleVisible(bool visible);                    // a bright ring around the hole

private:
    void Created() override;
    void Step() override;
    bool Brightens() const { return transparent && Tint().a > 0; }   // still around the last target

    Color dark;                                             // the template's colour
    bool takesPresses = true;                               // the template may say otherwise
    Vec2 wanted, velocity;
    float delay = 0;                                        // seconds until it gets dark
    float rise = 0;                                         // seconds in which it gets dark
    int64_t seen = -6;                                      // the frame in which it was last shown
    bool transparent = false;                               // doesn't darken, only takes presses
    bool leaving = false;
    Ref<UIWindow> front;                                    // until it began to leave
};
