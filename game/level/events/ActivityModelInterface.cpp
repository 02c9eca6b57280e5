/*
 * Supplies the answers that an activity's levels give when the activity overrides nothing.
 * Questions about a level's id and its upgrades are passed to Restaurant(), and without one the
 * answer is 0. Energy takes two steps that share SceneFsmGame->EnergyPaid: Pay records whether
 * something was really spent, and GiveBack returns it after a win.
 */
#include "game/level/events/ActivityModelInterface.h"

#include "game/config/LevelTables.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/config/activity/HolidayTables.h"
#include "game/economy/EnergyModel.h"
#include "game/level/events/ActivityRestaurant.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelPrize.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/BoostModel.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/services/ItemChange.h"

LevelPrize LevelPartInterface::PrizeFor(const CopyConfig&) const { return {}; }

// With 0 there is nothing to play, and ActivityUtils::PlayLevel refuses to start. An activity that
// borrows ordinary kitchens has no Restaurant(), so it must override this.
int ActivityLevelInterface::GetLevelId(int activityLevelId) const {
    const ActivityLevelConfig* row = Restaurant() ? Restaurant()->Level(activityLevelId) : nullptr;
    return row ? row->ZqLevelId : 0;
}

int ActivityLevelInterface::GetUpgradeLevel(int upgradeId, int activityLevelId) const {
    return Restaurant() ? Restaurant()->GetUpgradeLevel(upgradeId, activityLevelId) : 0;
}

std::string ActivityLevelInterface::LevelName(int activityLevelId) const {
    return Text("UI_levelstart_level_empty") + std::to_string(activityLevelId);
}

std::vector<int> ActivityLevelInterface::SuggestedBoosts(const CopyConfig& level) const {
    if (TakesFreeBoosts() && !ActivityUtils::FreeBoosts().empty()) return {};   // the free boosts are help enough
    return {static_cast<int>(RecommendBoost(level))};
}

// The same as in the restaurants, but combos take the place of double coins.
BoostTypeEnum ActivityLevelInterface::RecommendBoost(const CopyConfig& level) const {
    BoostTypeEnum boost = BoostModel::GetRecommendBoost(level);
    // Only double coins are replaced: with a TimeOut of 60 the answer becomes E_AddComboTime, with
    // 0 it becomes E_None.
    if (boost != BoostTypeEnum::E_DoubleProfit) return boost;
    return level.TimeOut > 0 ? BoostTypeEnum::E_AddComboTime : BoostTypeEnum::E_None;
}

// Counted for the level that it borrows. The levels of an event's own restaurant aren't in the player's records.
int ActivityLevelInterface::CountTry(int activityLevelId) {
    if (Restaurant()) return 0;
    int level = GetLevelId(activityLevelId);
    // Raised before it is read, so the number returned includes the try that has just ended.
    GameHelper::AddLevelEnterTime(level);
    return GameHelper::GetLevelEnterTime(level);
}

bool ActivityLevelInterface::CanPay() { return EnterGamePreController::EnsureEnergy(); }

bool ActivityLevelInterface::Pay(LevelCollection& level) {
    // Asked before the energy is taken, so that the flag describes this very payment. If the
    // payment fails, the flag stays as it was.
    bool endless = EnergyModel::Instance().IsEnergyUnlimited();
    if (!EnergyModel::Instance().CostEnergy(1, {ItemChangeReason::PlayLevel, std::to_string(level.Number())})) return false;
    level.SceneFsmGame->EnergyPaid = !endless;
    return true;
}

void ActivityLevelInterface::GiveBack(LevelCollection& level) {
    // The exchange clears the flag while reading it, so a second call for the same level adds
    // nothing.
    if (!std::exchange(level.SceneFsmGame->EnergyPaid, false)) return;
    EnergyModel::Instance().AddEnergy(1, {ItemChangeReason::PassLevel, std::to_string(level.Number())});
}
