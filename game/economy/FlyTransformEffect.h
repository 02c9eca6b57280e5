// Lets its node fly on a curve, again and again if wanted.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class FlyTransformEffect : public Component {
public:
    // Places in the world; `bend` pulls the curve to itself.
    void InitData(Vec2 from, Vec2 bend, Vec2 to, float seconds, float delay, std::function<void()> done = {});
};
