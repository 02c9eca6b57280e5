#include "game/ui/effects/SkeletonAnimationController.h"

#include "engine/core/Log.h"
#include "engine/motion/Figure.h"
#include "game/core/DelayUtils.h"
#include "game/core/Ratio.h"

COMPONENT(SkeletonAnimationController)

void SkeletonAnimationController::Find() {
    if (skeletonGraphic) return;
    skeletonGraphic = Owner().GetBelow<Figure>();
    if (!skeletonGraphic) return;
    completed = skeletonGraphic->PlayCompleted.Add([this](const FigureEntry& entry) {
        if (entry.id != trackEntry) return;
        if (auto action = std::exchange(currAction, {})) action();
    });
}

bool SkeletonAnimationController::Play(const std::string& animation, bool loop, std::function<void()> done, float duration) {
    Find();
    int entry = skeletonGraphic ? skeletonGraphic->Play(animation, 1, loop, 0) : 0;
    if (entry == 0) {
        Log::Info("{} cannot \"{}\"", Owner().Path(), animation);
        return false;
    }
    trackEntry = entry;
    currAction = {};
    if (duration <= 0) currAction = std::move(done);
    else if (done) Run(CommonUtils::DelayWork(duration, std::move(done)));
    return true;
}

void SkeletonAnimationController::WalkTo(Vec2 place, float speed, std::function<void()> done) {
    if (!theTweener.Alive()) siblingIndex = Owner().Index();
    Owner().SetIndex(0);
    theTweener = Tween::Move(Owner(), place, Ratio((place - Owner().Local()).Length(), speed))
                     .Ease(Ease::Linear)
                     .OnComplete([this, done = std::move(done)] {
                         Owner().SetIndex(siblingIndex);
                         if (done) done();
                     });
}
