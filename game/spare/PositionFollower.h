// Stays where another node is.
#pragma once

#include "engine/core/Component.h"

class PositionFollower : public Component {
public:
    ColumnList Columns() const override;

    Ref<Node> reference;

private:
    void Step() override;
};
