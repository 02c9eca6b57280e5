// Lets its node fly on a curve, again and again if wanted.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class Tween;

class FlyTransformEffect : public Component {
public:
    // Positions are in world coordinates; the curve bends towards `bend`. `done` must start the next flight, or hide or destroy the
    // node; until it does, it is called in each frame.
    void InitData(Vec2 from, Vec2 bend, Vec2 to, float seconds, float delay, std::function<void()> done = {});

    static Tween DoBezier(Node& node, Vec2 from, Vec2 to, float seconds, std::function<void()> done = {});   // on a random curve

private:
    void Step() override;

    Vec2 srcPos, controlPos, destPos;
    float timeTotal = 0, timeDelay = 0, tick = 0;
    std::function<void()> callBack;
};
