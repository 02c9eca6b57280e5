/*
 * Treats every animation and walk as finished the moment it starts, so pause, resume and stop have
 * nothing to act on.
 */
#include "game/ui/effects/SkeletonAnimationController.h"

// Calls done inside Play, so a done that calls Play again nests one call deeper each time.
void SkeletonAnimationController::Play(const std::string&, bool, std::function<void()> done, float) { if (done) done(); }

void SkeletonAnimationController::WalkTo(Vec2, float, std::function<void()> done) { if (done) done(); }

void SkeletonAnimationController::Pause() {}

void SkeletonAnimationController::Resume() {}

void SkeletonAnimationController::Stop() {}
