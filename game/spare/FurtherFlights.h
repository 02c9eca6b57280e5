// Flights beside those of EffectManager. `done` comes once, when all should have landed.
#pragma once

#include "engine/core/Geometry.h"

#include <functional>
#include <string>

class Node;

namespace CommonUtils {

// Into the currency bar, or to `to`. The bars show the balance when they land.
void AutoFlyDiamonds(const Node& from, int count, const Node* to = nullptr, std::function<void()> done = {}, float seconds = 1.2f);
// Something that stands already; it goes `lingers` seconds after it has arrived. The way bends at this part of it, and `aside`
// units to its left.
void FlyObject(Node& node, Vec2 from, Vec2 to, float seconds, std::function<void()> done = {}, float lingers = 0,
               Vec2 bend = {0.5f, 0.5f}, float aside = 0);
void PlayParticle(const std::string& path, Vec2 at, float seconds);

}  // namespace CommonUtils
