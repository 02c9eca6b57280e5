// On what dims the scene behind a window: of several that are open only the latest one dims, or it would get ever darker.
#pragma once

#include "engine/core/Component.h"

class BGComment : public Component {
private:
    void OnEnabled() override;
    void OnDisabled() override;
};
