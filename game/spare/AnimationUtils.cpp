#include "game/spare/AnimationUtils.h"

#include "engine/core/Node.h"
#include "game/spare/TimerManager.h"

namespace {

// Returns false if the animation still can't play: a parent is hidden, or switching it on has destroyed it.
template <class Animation>
bool SwitchOn(Ref<Animation> animation) {
    animation->Owner().SetActive(true);
    if (animation) animation->SetEnabled(true);
    return animation && animation->Running();
}

Routine CallAtEnd(Ref<Animator> animator, std::string state, std::function<void(Animator&)> end) {
    while (animator->State() == state && animator->Progress() < 1) co_await NextFrame();
    if (animator->State() == state) end(*animator);
}

Routine CallAtEnd(Ref<Clip> clip, std::function<void()> end) {
    while (clip && clip->Playing()) co_await NextFrame();
    if (!clip) co_return;
    bool played = clip->Running();
    clip->SetEnabled(false);
    if (played && end) end();
}

}  // namespace

bool ExtendMethods::Play(Ref<Animator> animator, const std::string& state, float from, std::function<void(Animator&)> end) {
    if (!animator || !animator->Has(state) || !SwitchOn(animator)) return false;
    animator->PlayFrom(state, from);
    if (end && animator->Running()) animator->Run(CallAtEnd(animator, state, std::move(end)));
    return true;
}

bool ExtendMethods::Play(Ref<Clip> clip, std::function<void()> end) {
    if (!clip || !clip->HasKeys() || !SwitchOn(clip)) return false;
    clip->Play();
    // Not run on the clip itself: its routines end if its node is switched off in the meantime.
    TimerManager::Instance().Run(CallAtEnd(clip, std::move(end)));
    return true;
}
