// Switches its node off once another one comes close to it, or is gone.
#pragma once

#include "engine/core/Component.h"

class DistanceWatcher : public Component {
public:
    ColumnList Columns() const override;

    Ref<Node> reference;

private:
    void Step() override;
};
