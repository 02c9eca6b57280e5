// The offer to beginners.
#pragma once

#include "engine/core/Manager.h"

class StarterPackModel : public Manager<StarterPackModel> {
public:
    bool CheckIfCanOpen(bool isAuto) const;
    void TryOpenDialog(bool isAuto);
};
