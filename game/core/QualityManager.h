#pragma once

#include "engine/core/Component.h"
#include "engine/core/PerRun.h"

// Of the first scene: decides once whether this is a weak phone, which then draws half as often, with fewer pixels, and
// takes smaller pictures.
class QualityManager : public Component {
public:
    static bool IsLowPowerDevice() { return *IsSDTexture; }
    static PerRun<bool> IsSDTexture;

private:
    void Created() override;
};
