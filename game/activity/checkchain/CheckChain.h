// The lobby's part in the chain of CheckStep.h, as long as the restaurant or the world map stands. It also has the back key there.
#pragma once

#include "engine/core/Component.h"

class CheckChain : public Component {
public:
    void Check();                        // the lobby has appeared: all have their turn
    static void SetButtonsActive();      // the lobby's buttons, anew

    int OpenAnimationMapId = -1;         // a restaurant that is shown as it opens

private:
    void Created() override;
    void Refresh();
    void BackButtonCallBack();
};
