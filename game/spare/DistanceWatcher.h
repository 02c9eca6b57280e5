// Switches its node off once `reference` comes close to it or no longer exists.
#pragma once

#include "engine/core/Component.h"

class DistanceWatcher : public Component {
public:
    ColumnList Columns() const override;

    Ref<Node> reference;

private:
    void Step() override;
};
