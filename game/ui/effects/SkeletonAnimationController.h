// Lets a figure act and walk.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class SkeletonAnimationController : public Component {
public:
    // `done` runs after `duration` seconds, or when the animation ends; not when another one takes its place.
    void Play(const std::string& animation, bool loop, std::function<void()> done = {}, float duration = 0);
    void WalkTo(Vec2 place, float speed, std::function<void()> done = {});   // local, in units a second
    void Pause();                                           // the walk
    void Resume();
    void Stop();
};
