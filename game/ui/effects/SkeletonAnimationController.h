// Lets the figure on its node, or the first one below, act and walk.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/motion/Tween.h"

class Figure;

class SkeletonAnimationController : public Component {
public:
    // False, and `done` never runs, when the figure cannot do it. `done` runs after `duration` seconds, whatever it does by then;
    // without a duration when the animation first ends, unless another one has taken its place.
    bool Play(const std::string& animation, bool loop, std::function<void()> done = {}, float duration = 0);
    // Local, in units a second. The figure walks behind its neighbours in the tree.
    void WalkTo(Vec2 place, float speed, std::function<void()> done = {});
    void Pause() { theTweener.Pause(); }                    // the walk
    void Resume() { theTweener.Play(); }
    void Stop() { theTweener.Kill(); }                      // the figure stays where it is, and behind its neighbours

private:
    void Find();

    Ref<Figure> skeletonGraphic;
    Subscription completed;
    int trackEntry = 0;                                     // what `currAction` waits for
    std::function<void()> currAction;
    Tween theTweener;
    int siblingIndex = 0;                                   // before the walk
};
