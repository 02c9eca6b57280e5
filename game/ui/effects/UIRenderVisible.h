// For long maps: deactivates its child "RenderNode", with all its animations, while this node is off the screen.
#pragma once

#include "engine/core/Component.h"

class UIRenderVisible : public Component {
public:
    void ForceActive();       // shows the child now and for 5 s even off the screen, for an unlocking animation

private:
    void Started() override;
    void Step() override;

    Ref<Node> firstChild;
    float forced = 0;         // seconds left
};
