// Following a target that may move, without a jerk: what scroll views and things that run after a finger use.
#pragma once

#include "engine/core/Geometry.h"

// The position after `delta` seconds. It arrives after about `seconds`, never beyond the target; `velocity` belongs to the
// follower and is kept between the calls.
float Glide(float position, float target, float& velocity, float seconds, float delta);
Vec2 Glide(Vec2 position, Vec2 target, Vec2& velocity, float seconds, float delta);
