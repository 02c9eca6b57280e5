// Where the player is: his world, his restaurant and his level.
#pragma once

#include "engine/core/Manager.h"

class ClientMgr : public Manager<ClientMgr> {
public:
    int CurrWorldId() const;
    int WorldIdMax() const;          // the highest unlocked world
    int CurrMapId() const;
    bool IsInGameing() const;        // a level is being played
};
