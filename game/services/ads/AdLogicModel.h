// The server's rules for adverts.
#pragma once

#include "engine/core/Manager.h"

class AdLogicModel : public Manager<AdLogicModel> {
public:
    void GetRemotoConfig();
};
