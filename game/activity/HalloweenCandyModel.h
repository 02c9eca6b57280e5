// The event whose guests leave candy.
#pragma once

#include "engine/core/Manager.h"

class HalloweenCandyModel : public Manager<HalloweenCandyModel> {
public:
    bool IsActivityOpened() const;
    std::string ActivityId() const;
};
