// Lets the figure on its node, or the first one below, act and walk.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/motion/Tween.h"

class Figure;

class SkeletonAnimationController : public Component {
public:
    bool Play(const std::string& animation, bool loop);     // false when the figure cannot do it
    // Local, in units a second. The figure walks behind its neighbours in the tree.
    void WalkTo(Vec2 place, float speed, std::function<void()> done = {});
    void Pause() { theTweener.Pause(); }                    // the walk
    void Resume() { theTweener.Play(); }
    void Stop() { theTweener.Kill(); }                      // the figure stays where it is, and behind its neighbours

private:
    Ref<Figure> skeletonGraphic;
    Tween theTweener;
    int siblingIndex = 0;                                   // before the walk
};
