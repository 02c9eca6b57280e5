// On the one thing of a screen that waits for the player: it grows a little and shrinks again, calmly and without end. Switched off
// it rests.
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

class Breathing : public Component {
public:
    static void Set(Node& node, bool on);

private:
    void OnEnabled() override;
    void OnDisabled() override;

    Tween tween;
    Vec2 rest{1, 1};
};
