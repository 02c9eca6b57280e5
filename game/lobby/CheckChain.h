// The lobby's part in the chain of CheckStep.h, while the restaurant or the world map is open. It also handles the back key there.
#pragma once

#include "engine/core/Component.h"

class CheckChain : public Component {
public:
    void Check();                        // the lobby has appeared: runs all steps
    static void SetButtonsActive();      // updates the lobby's buttons

    int OpenAnimationMapId = -1;         // a restaurant whose opening is being shown; -1: none

private:
    void Created() override;
    void Refresh();
    void BackButtonCallBack();
};
