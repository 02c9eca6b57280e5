// Tells crash reports and analytics who the player is, and stores the token under which push messages reach the game.
#pragma once

#include "engine/core/Component.h"

class CrashlyticsInit : public Component {
private:
    void Created() override;
    void Step() override;

    bool userIdSet = false;
};
