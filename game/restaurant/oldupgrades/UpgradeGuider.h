// Whether the first upgrades of the first restaurant can be taught now: the grill and the tray.
#pragma once

#include "engine/core/Manager.h"

enum class GuideStepEnum;

class UpgradeGuider : public Manager<UpgradeGuider> {
public:
    static constexpr int MAP_ID = 1, UPGRADE_COOKER_ID = 21, UPGRADE_TRAY_ID = 10;

    bool CanShowSteakGrillGuider() const;
    bool CanShowSteakPlateGuider() const;

private:
    static bool CanShow(int upgradeId, GuideStepEnum step);
};
