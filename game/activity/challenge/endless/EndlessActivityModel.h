// One level without end, for the highest score.
#pragma once

#include "engine/core/Manager.h"

class EndlessActivityModel : public Manager<EndlessActivityModel> {
public:
    std::string GetResFolder() const;                       // where its windows lie
    std::string GetAtlasPath() const;
    void PlayGameConsumption();                             // one free play less
};
