#pragma once

#include "engine/core/Manager.h"

// Values for the people who build the game: the text "Settings/DebugConfigController".
class DebugConfigController : public Manager<DebugConfigController> {
public:
    int _maxEnergy = 5;

    ColumnList Columns() const override;

private:
    void Created() override;
};
