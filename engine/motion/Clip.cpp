#include "engine/motion/Clip.h"

#include "engine/core/Clock.h"

COMPONENT(Clip)
COLUMNS(Clip, keys, automatic, speed)

void Clip::Created() {
    set = keys.empty() ? nullptr : ClipSet::Load(keys, Owner());
    if (set && set->states.empty()) set = nullptr;
}

void Clip::OnEnabled() {
    Join();
    if (automatic) Play();
}

void Clip::Play() { player.Start(Owner(), set, set ? &set->states.front() : nullptr); }
void Clip::Stop() { player.Start(Owner(), set, nullptr); }
void Clip::Animate() { player.Advance(Clock::Instance().Delta() * speed); }
