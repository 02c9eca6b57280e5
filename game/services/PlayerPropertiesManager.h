// What the server knows of the player: above all how he is likely to buy.
#pragma once

#include "engine/core/Manager.h"

class PlayerPropertiesManager : public Manager<PlayerPropertiesManager> {
public:
    void Init();                     // takes the ones last known, and asks for new ones
};
