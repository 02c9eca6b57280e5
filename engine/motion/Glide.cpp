#include "engine/motion/Glide.h"

// A critically damped spring. A fraction replaces its exponential, which is exact enough for the length of a frame.
float Glide(float position, float target, float& velocity, float seconds, float delta) {
    if (delta <= 0) return position;
    float stiffness = 2 / std::max(seconds, 0.0001f), x = stiffness * delta;
    float fade = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    float distance = position - target;
    float pull = (velocity + stiffness * distance) * delta;
    velocity = (velocity - stiffness * pull) * fade;
    float next = target + (distance + pull) * fade;
    if (distance != 0 && (distance < 0) == (next < target)) return next;
    velocity = 0;
    return target;
}

Vec2 Glide(Vec2 position, Vec2 target, Vec2& velocity, float seconds, float delta) {
    return {Glide(position.x, target.x, velocity.x, seconds, delta), Glide(position.y, target.y, velocity.y, seconds, delta)};
}
