// The lobby's part in the chain of game/guide/checkchain/CheckStep.h, while the restaurant or the world map is open. It also handles the
// back key there, and brings the lobby back after each level.
#pragma once

#include "engine/core/Component.h"

class LevelCollection;

class CheckChain : public Component {
public:
    static CheckChain* Instance();       // null at the title and while a scene loads
    static void EnterRestaurant(LevelCollection& level);   // the restaurant is ready: the lobby comes to lie over it
    void Check();                        // the lobby has appeared: runs all steps
    Routine Arrive(float seen);          // the same, once the player has seen it for so many seconds

    int OpenAnimationMapId = -1;         // a restaurant whose opening is being shown; -1: none

private:
    void Created() override;
    void Follow(LevelCollection& level);
    void Refresh();
    void BackButtonCallBack();
};
