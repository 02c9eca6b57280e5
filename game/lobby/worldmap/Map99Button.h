// The way to map 99, with the time until its levels change.
#pragma once

#include "engine/core/Component.h"

class Map99Button : public Component {
public:
    void RefreshTime();

private:
    void Created() override { RefreshTime(); }
};
