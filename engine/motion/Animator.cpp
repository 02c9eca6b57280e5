#include "engine/motion/Animator.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

COMPONENT(Animator)
COLUMNS(Animator, states, start, speed)

void Animator::Created() {
    if (!states.empty()) set = ClipSet::Load(states, Owner());
    if (set && !start.empty() && !Has(start)) Log::Error("{}: there is no state \"{}\" to start with", Owner().Path(), start);
}

void Animator::OnEnabled() {
    Join();
    if (std::exchange(nodeWasInactive, false)) player.Start(Owner(), set, set ? set->Find(start) : nullptr);
}

void Animator::OnDisabled() {
    Leave();
    Ended();
}

bool Animator::Play(const std::string& state) {
    return (player.Playing() && player.Playing()->name == state) || PlayFrom(state, 0);
}

bool Animator::PlayFrom(const std::string& state, float part) {
    const ClipSet::State* found = set ? set->Find(state) : nullptr;
    if (!found) return false;
    Ended();
    player.Start(Owner(), set, found, part * found->length);
    return true;
}

bool Animator::PlayThen(Node* node, const std::string& state, std::function<void()> end) {
    Animator* animator = node ? node->Get<Animator>() : nullptr;
    int64_t next = Clock::Instance().Frame() + 1;
    if (!animator || !animator->Running() || !animator->PlayFrom(state, 0)) {
        if (end) Animations::Instance().Raise(std::move(end), next);
        return false;
    }
    animator->end = std::move(end);
    animator->endNotBefore = next;
    return true;
}

void Animator::Ended() {
    if (end) Animations::Instance().Raise(std::exchange(end, {}), endNotBefore);
}

void Animator::Animate() { Advance(Clock::Instance().Delta() * speed); }

void Animator::Advance(float seconds) {
    if (player.Advance(seconds) || player.Done()) Ended();
}

const std::string& Animator::State() const {
    static const std::string none;
    return player.Playing() ? player.Playing()->name : none;
}

float Animator::Length() const { return player.Playing() ? player.Playing()->length : 0; }
float Animator::Progress() const { return Length() > 0 ? static_cast<float>(player.Time() / Length()) : 1; }

float Animator::LengthOf(const std::string& state) const {
    const ClipSet::State* found = set ? set->Find(state) : nullptr;
    return found ? found->length : 1;
}
