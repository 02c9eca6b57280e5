// Runs the steps of CheckChainModel when the lobby or the world map appears.
#pragma once

#include "engine/core/Component.h"

class WorldModel;

class CheckChain : public Component {
public:
    Routine Check(WorldModel* world);
    void SetButtonsActive();

    int OpenAnimationMapId = -1;         // a restaurant that is shown as it opens
};
