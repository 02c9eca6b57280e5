/*
 * Answers for an activity that overrides nothing: levels and upgrades come from its restaurant
 * when it has one, and paying goes to the energy rules of the common start window.
 */
#include "game/activity/framework/ActivityModelInterface.h"

#include "game/activity/framework/ActivityRestaurant.h"
#include "game/config/LocalizationManager.h"
#include "game/config/activity/HolidayTables.h"
#include "game/level/session/LevelPrize.h"
#include "game/level/windows/EnterGamePreController.h"

LevelPrize LevelPartInterface::Promise(const CopyConfig&) const { return {}; }

int ActivityLevelInterface::GetLevelId(int activityLevelId) const {
    // No restaurant and no row for this number both end as 0, which callers read as no such level.
    const ActivityLevelConfig* row = Restaurant() ? Restaurant()->Level(activityLevelId) : nullptr;
    return row ? row->ZqLevelId : 0;
}

int ActivityLevelInterface::GetUpgradeLevel(int upgradeId, int activityLevelId) const {
    return Restaurant() ? Restaurant()->GetUpgradeLevel(upgradeId, activityLevelId) : 0;
}

std::string ActivityLevelInterface::LevelName(int activityLevelId) const {
    // The number follows the text directly, so a space between them must come from the localized
    // string.
    return LocalizationManager::Instance().GetLocalizedString("UI_levelstart_level_empty") + std::to_string(activityLevelId);
}

bool ActivityLevelInterface::CanPay() { return EnterGamePreController::HasEnergy(); }
bool ActivityLevelInterface::Pay(LevelCollection& level) { return EnterGamePreController::PayEnergy(level); }
void ActivityLevelInterface::GiveBack(LevelCollection& level) { EnterGamePreController::GiveEnergyBack(level); }
