// Darkens all but a hole.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class GuideMask : public Component {
public:
    static GuideMask* Create(Node& parent);                 // null when its template is missing
    void ChangeTarget(Vec2 point, float radius, bool transparent, float delay);   // in canvas units
    void SetCircleVisible(bool visible);
    void Hide();
};
