#pragma once

#include "engine/core/Component.h"
#include "engine/core/PerRun.h"

// Decides once, at the start, whether this is a weak phone. If it is, the game draws half as often, with fewer pixels and
// smaller pictures.
class QualityManager : public Component {
public:
    static bool IsLowPowerDevice() { return *IsSDTexture; }
    static PerRun<bool> IsSDTexture;

private:
    void Created() override;
};
