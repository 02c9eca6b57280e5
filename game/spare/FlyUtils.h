// Flying things besides those of EffectManager. `done` runs once, when all should have landed.
#pragma once

#include "engine/core/Geometry.h"

#include <functional>
#include <string>

class Node;

namespace CommonUtils {

// Diamonds fly to the currency bar, or to `to`.
void AutoFlyDiamonds(const Node& from, int count, const Node* to = nullptr, std::function<void()> done = {}, float seconds = 1.2f);
// Moves an existing node and destroys it `lingers` seconds after it has arrived. Its path is a curve: `bend` is the part of the way
// at which it bends, `aside` how many units to the left.
void FlyObject(Node& node, Vec2 from, Vec2 to, float seconds, std::function<void()> done = {}, float lingers = 0,
               Vec2 bend = {0.5f, 0.5f}, float aside = 0);
void PlayParticle(const std::string& path, Vec2 at, float seconds);

}  // namespace CommonUtils
