#pragma once

#include "engine/core/Manager.h"

// Settings for developers, from the text "Settings/DebugConfigController".
class DebugConfigController : public Manager<DebugConfigController> {
public:
    int _maxEnergy = 5;

    ColumnList Columns() const override;

private:
    void Created() override;
};
