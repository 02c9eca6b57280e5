/*
 * Plays animations on a figure looked up on first use, and walks the node with a single tween that
 * restores its sibling index on arrival.
 */
#include "game/ui/effects/SkeletonAnimationController.h"

#include "engine/core/Log.h"
#include "engine/motion/Figure.h"
#include "game/core/Ratio.h"

COMPONENT(SkeletonAnimationController)

bool SkeletonAnimationController::Play(const std::string& animation, bool loop) {
    if (!skeletonGraphic) skeletonGraphic = Owner().GetBelow<Figure>();
    if (skeletonGraphic && skeletonGraphic->Play(animation, 1, loop) != 0) return true;
    Log::Info("{} has no animation \"{}\"", Owner().Path(), animation);
    return false;
}

void SkeletonAnimationController::WalkTo(Vec2 place, float speed, std::function<void()> done) {
    // A walk redirected on its way is already at index 0; saving that would lose its real place.
    if (!theTweener.Alive()) siblingIndex = Owner().Index();
    Owner().SetIndex(0);
    // Distance by speed gives the seconds: 300 units at 150 take 2 s.
    theTweener = Tween::Move(Owner(), place, Ratio((place - Owner().Local()).Length(), speed))
                     .Ease(Ease::Linear)
                     .OnComplete([this, done = std::move(done)] {
                         Owner().SetIndex(siblingIndex);
                         if (done) done();
                     });
}
