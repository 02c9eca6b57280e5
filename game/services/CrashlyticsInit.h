// Tells the services that look after a run who plays, and the game under which token messages reach it.
#pragma once

#include "engine/core/Component.h"

class CrashlyticsInit : public Component {
private:
    void Created() override;
    void Step() override;

    bool userIdSet = false;
};
