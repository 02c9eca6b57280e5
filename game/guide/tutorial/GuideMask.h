// Darkens all but a hole, which comes in wide and closes around its target. It takes every press, also those in the hole, and
// tells OnTouchMaskEvent which of the two it was.
#pragma once

#include "game/ui/widgets/OvalMask.h"

class GuideMask : public OvalMask {
public:
    static GuideMask* Create(Node& parent);                 // hidden; null when its template is missing

    // Half the hole's size, in canvas units of the parent. `transparent`: only takes presses. `delay`: gets dark so many seconds later.
    void ChangeTarget(Vec2 center, Vec2 halfSize, bool transparent, float delay);
    void ChangeTarget(Vec2 point, float radius, bool transparent, float delay) { ChangeTarget(point, Vec2{radius, radius}, transparent, delay); }
    void Follow(Vec2 center, Vec2 halfSize);                // its target moves or grows
    void SetCircleVisible(bool visible);                    // a bright ring around the hole

private:
    void Created() override;
    void Step() override;

    Color dark;                                             // as the template has it
    Vec2 wanted, velocity;
    float delay = 0;                                        // until it gets dark
    bool transparent = false;                               // it is only there to take presses
};
