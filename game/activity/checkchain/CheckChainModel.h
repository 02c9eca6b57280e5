// The steps that run one after the other when the lobby appears, most of them a pop-up.
#pragma once

#include "engine/core/Manager.h"

class CheckChainModel : public Manager<CheckChainModel> {
public:
    bool checking() const;       // a step runs
    bool canContinue() const;    // none runs, and there are more
    void ContinueCheck();
    bool NoCheck21 = false;      // the next call to go on is ignored
};
