// The furniture of the dining hall.
#pragma once

#include "engine/core/Manager.h"

class DecorateUIModel : public Manager<DecorateUIModel> {
public:
    void InitDecorate(int mapId, const std::string& mapRoot);   // puts it up
    bool OpenDecorate(int mapId);                           // false when it does not open: keep the lobby
    void Clear();                                           // the restaurant is left
};
