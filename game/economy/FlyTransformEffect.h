// Lets its node fly on a curve, again and again if wanted.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class Tween;

class FlyTransformEffect : public Component {
public:
    // Places in the world; `bend` pulls the curve to itself. `done` ends the flight: it begins the next one, or hides or destroys
    // the node. Until then it is called in each frame.
    void InitData(Vec2 from, Vec2 bend, Vec2 to, float seconds, float delay, std::function<void()> done = {});

    static Tween DoBezier(Node& node, Vec2 from, Vec2 to, float seconds, std::function<void()> done = {});   // on any curve

private:
    void Step() override;

    Vec2 SrcPos, ControlPos, DestPos;
    float TimeTotal = 0, TimeDelay = 0, Tick = 0;
    std::function<void()> CallBack;
};
