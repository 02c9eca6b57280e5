// Lets the figure on its node, or the first one below, act and walk.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/motion/Tween.h"

class Figure;

class SkeletonAnimationController : public Component {
public:
    bool Play(const std::string& animation, bool loop);     // false if the figure has no such animation
    // `place` is local, `speed` in units per second. The figure walks behind its siblings.
    void WalkTo(Vec2 place, float speed, std::function<void()> done = {});
    void Pause() { theTweener.Pause(); }                    // pauses the walk
    void Resume() { theTweener.Play(); }
    void Stop() { theTweener.Kill(); }                      // the figure stays where it is, still behind its siblings

private:
    Ref<Figure> skeletonGraphic;
    Tween theTweener;
    int siblingIndex = 0;                                   // its place among its siblings before the walk
};
