// Put on the one control of a screen that waits for the player's tap: it gently grows and shrinks without end. Disabled, it returns
// to its scale at rest.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "engine/motion/Animations.h"

class Breathing : public Component, public Animated {
public:
    static void Set(Node& node, bool on);

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void Animate() override;

    float since = 0;
    Vec2 rest{1, 1};
};
