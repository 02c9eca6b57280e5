// Where a new player chooses how he looks.
#pragma once

#include "engine/core/Manager.h"

class CreateRoleUIModel : public Manager<CreateRoleUIModel> {
public:
    void Open(std::function<void(bool)> done);              // true when he was created just now, false when he was there
    void PostClear();                                       // the login is over
};
