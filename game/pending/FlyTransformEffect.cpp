/*
 * Skips the flight and calls done at once, within InitData itself.
 */
#include "game/economy/FlyTransformEffect.h"

void FlyTransformEffect::InitData(Vec2, Vec2, Vec2, float, float, std::function<void()> done) { if (done) done(); }
