// A restaurant's part of the world map.
#pragma once

#include "engine/core/Component.h"

class WorldPartController : public Component {
public:
    void Refresh();
    void PlayUnlock();                                      // it opens before the player's eyes
    void OnBtnEnter();                                      // as if he had tapped it
    void OnBtnNextWorld();
};
