// Smooth movement towards a target that may itself move, as in scroll views.
#pragma once

#include "engine/core/Geometry.h"

// Returns the position after `delta` seconds. It reaches the target after about `seconds`, and never passes it. The caller
// keeps `velocity` between calls.
float Glide(float position, float target, float& velocity, float seconds, float delta);
Vec2 Glide(Vec2 position, Vec2 target, Vec2& velocity, float seconds, float delta);
