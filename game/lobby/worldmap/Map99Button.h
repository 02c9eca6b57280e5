// The way to map 99, with the time until its levels change.
#pragma once

#include "engine/core/Component.h"

class Map99Button : public Component {
public:
    // Who has been there can always go back, also after the tables have named a later level.
    static bool IsUnlocked();

    void RefreshTime();

private:
    void Created() override { RefreshTime(); }
};
