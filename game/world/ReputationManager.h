// What each restaurant is known for, and the coins that it earns meanwhile.
#pragma once

#include "engine/core/Manager.h"

class ReputationModel;

class ReputationManager : public Manager<ReputationManager> {
public:
    void Init();
    void EnterWorld(int worldId);
    void Onchange();                                        // upgrades or furniture have changed
    ReputationModel* GetModel(int mapId);                   // null: nothing is known
};
