// Who has paid for a game without adverts.
#pragma once

#include "engine/core/Manager.h"

class VIPModel : public Manager<VIPModel> {
public:
    bool IsVIP() const;
};
