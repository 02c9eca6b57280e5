// Put on a picture that hides the whole scene, like the wall of a window that fills the screen. Nothing moves behind it.
#pragma once

#include "engine/core/Component.h"

class HidesScene : public Component {
public:
    static bool Any();

private:
    void OnEnabled() override;
    void OnDisabled() override;
};
