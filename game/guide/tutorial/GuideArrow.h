// The finger or arrow that points at something, and moves towards it and back.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

enum class GuideArrowType;

class GuideArrow : public Component {
public:
    static GuideArrow* Create(Node& parent);                // hidden; null when its template is missing

    // In canvas units of the parent. The finger lies on the point; an arrow stands `radius` beside it, on the side that its type names.
    void PointTo(Vec2 point, float radius, GuideArrowType type);
    void WorldPointTo(Vec2 point, float radius, Vec2 offset, GuideArrowType type);
    void Hide();

private:
    void Created() override;

    std::vector<Vec2> places;                               // of the finger and the arrows, at rest
    Ref<Node> shownSign;                                    // the one that is shown
};
