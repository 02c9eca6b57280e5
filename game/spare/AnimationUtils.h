// Plays animations and calls a function at their end.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Clip.h"

namespace ExtendMethods {

// Switches the animator and its node on and plays the state, beginning at `from`, a part of its length. False if there is no such
// state, or if a parent is hidden, so that nothing would play.
// `end` runs when the state has reached its end, at once if it starts there, but not if another state has replaced it. For what
// must follow in any case, use Animator::PlayThen.
bool Play(Ref<Animator> animator, const std::string& state, float from = 0, std::function<void(Animator&)> end = {});
// The same for a clip, which is switched off at its end.
bool Play(Ref<Clip> clip, std::function<void()> end = {});

}  // namespace ExtendMethods

namespace Utils {

inline void JumpToAnimation(Animator& animator, const std::string& state, float part) { animator.PlayFrom(state, part); }

}  // namespace Utils
