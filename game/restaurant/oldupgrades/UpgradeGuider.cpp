/*
 * Decides whether the lesson on the grill or on the tray fits now. Asking can change the save: for
 * an upgrade already bought, CanShow marks the step as done and answers no.
 */
#include "game/restaurant/oldupgrades/UpgradeGuider.h"

#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/restaurant/NewUpgradeManager.h"

bool UpgradeGuider::CanShowSteakGrillGuider() const { return CanShow(UPGRADE_COOKER_ID, GuideStepEnum::E_UpgradeCooker); }
bool UpgradeGuider::CanShowSteakPlateGuider() const { return CanShow(UPGRADE_TRAY_ID, GuideStepEnum::E_UpgradeTray); }

// A player who has bought the upgrade knows how it is done.
bool UpgradeGuider::CanShow(int upgradeId, GuideStepEnum step) {
    if (NewUpgradeManager::Instance().GetLevel(upgradeId, MAP_ID) > 0) {
        WorldGuideManager::Instance().SaveStep(step);
        return false;
    }
    // Otherwise the upgrade has to be among those that GetCanLevelUpCookers lists for this map.
    return std::ranges::count(CommonUtils::GetCanLevelUpCookers(MAP_ID, 1), upgradeId) > 0;
}
