// Keeps its node at the position of another one.
#pragma once

#include "engine/core/Component.h"

class PositionFollower : public Component {
public:
    ColumnList Columns() const override;

    Ref<Node> reference;

private:
    void Step() override;
};
