#include "game/economy/FlyTransformEffect.h"

#include "engine/core/Clock.h"
#include "engine/motion/Tween.h"
#include "game/economy/EffectManager.h"

void FlyTransformEffect::InitData(Vec2 from, Vec2 bend, Vec2 to, float seconds, float delay, std::function<void()> done) {
    srcPos = from;
    controlPos = bend;
    destPos = to;
    timeTotal = seconds;
    timeDelay = delay;
    callBack = std::move(done);
    tick = 0;
    Owner().SetWorld(from);
}

void FlyTransformEffect::Step() {
    float delta = Clock::Instance().Delta();
    if (timeDelay > 0) {
        timeDelay -= delta;
    } else if (tick < timeTotal) {
        tick += delta;
        Owner().SetWorld(EffectManager::Bezier(tick / timeTotal, srcPos, controlPos, destPos));
    } else if (auto done = callBack) {   // a copy, as it may start the next flight
        done();
    }
}

Tween FlyTransformEffect::DoBezier(Node& node, Vec2 from, Vec2 to, float seconds, std::function<void()> done) {
    Vec2 bend = EffectManager::RandomBend(from, to);
    Tween flight = Tween::Value(0.0f, 1.0f, seconds, [&node, from, bend, to](float part) {
        node.SetWorld(EffectManager::Bezier(part, from, bend, to));
    });
    return flight.On(node).OnComplete([done = std::move(done)] { if (done) done(); });
}
