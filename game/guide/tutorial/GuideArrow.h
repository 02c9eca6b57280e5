// The finger or arrow that points at something.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

enum class GuideArrowType;

class GuideArrow : public Component {
public:
    static GuideArrow* Create(Node& parent);                // null when its template is missing
    void PointTo(Vec2 point, float radius, GuideArrowType type);   // in canvas units
    void WorldPointTo(Vec2 point, float radius, Vec2 offset, GuideArrowType type);
    void Hide();
};
