// Switches its child "RenderNode" off while this node is outside the screen, with all that moves in it: for long maps.
#pragma once

#include "engine/core/Component.h"

class UIRenderVisible : public Component {
public:
    void ForceActive();       // shows it now, and for 5 s wherever it is: something unlocks there

private:
    void Started() override;
    void Step() override;

    Ref<Node> firstChild;
    float forced = 0;         // seconds left
};
