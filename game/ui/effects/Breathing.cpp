/*
 * Swings a node's scale above the one it had when the component was enabled, and restores that
 * when disabled.
 */
#include "game/ui/effects/Breathing.h"

#include "engine/core/Clock.h"
#include "engine/core/Node.h"

#include <numbers>

COMPONENT(Breathing)

void Breathing::Set(Node& node, bool on) {
    Breathing* breathing = node.Get<Breathing>();
    if (breathing) breathing->SetEnabled(on);
    else if (on) node.Add<Breathing>();
}

void Breathing::OnEnabled() {
    rest = Owner().Scale();
    since = 0;
    Join();
}

void Breathing::OnDisabled() {
    Leave();
    Owner().SetScale(rest);
}

void Breathing::Animate() {
    constexpr float breath = 1.2f;   // seconds
    since = std::fmod(since + Clock::Instance().Delta(), breath);
    // 1 - cos goes from 0 to 2 and back, so the scale peaks at 1.05 times `rest` after 0.6 s and
    // doesn't fall below `rest`.
    Owner().SetScale(rest * (1 + 0.025f * (1 - std::cos(since / breath * 2 * std::numbers::pi_v<float>))));
}
