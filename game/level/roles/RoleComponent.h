// Somebody who works in the kitchen: he walks from place to place and does what was asked of him, in that order.
#pragma once

#include "engine/core/Component.h"

class SkeletonAnimationController;

class RoleComponent : public Component {
public:
    void SetSpeedScale(float scale);
    void PlayAction(const std::string& action, int handCount, bool loop, std::function<void()> done = {});

    Ref<Node> SkeletonFigure;                        // none until he is dressed
};
