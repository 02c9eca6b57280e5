// The offer of diamonds to new players.
#pragma once

#include "engine/core/Manager.h"

class NewRovaModel : public Manager<NewRovaModel> {
public:
    bool CheckIfCanOpen() const;
    void TryAddRedPoint(Node& parent);
    void UpdateRedPointData();
};
