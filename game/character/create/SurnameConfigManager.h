// The names that a new character may get.
#pragma once

#include "engine/core/Manager.h"

class SurnameConfigManager : public Manager<SurnameConfigManager> {
public:
    void InitConfig();
};
