#include "game/level/windows/LevelStartModel.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/economy/CoinModel.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelGoals.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/world/LevelModel.h"
#include "views/StartTargetView.h"

std::vector<TargetModel> TargetModel::Of(const CopyConfig& level) {
    const GameConfigManager& tables = GameConfigManager::Instance();
    std::vector<TargetModel> targets;
    const GoaldataConfig* goal = tables.GetGoaldataConfig(GoalKind::Win, level.LevelPassType);
    if (goal) targets.push_back({goal, level.LevelPassValue});
    const GoaldataConfig* limit = level.LevelFailType == 0 ? nullptr : tables.GetGoaldataConfig(GoalKind::Lose, level.LevelFailType);
    if (limit) targets.push_back({limit, level.FailValue});
    return targets;
}

bool TargetModel::HasNumber() const {
    bool quota = StaticData->GoalType == GoalKind::Win || StaticData->GoalID == static_cast<int>(GameFailedTypeEnum::E_VerySatisfied);
    return Count > (quota ? 0 : 1);
}

bool TargetModel::IsForbidden() const {
    return StaticData->GoalType != GoalKind::Win && StaticData->GoalID < static_cast<int>(GameFailedTypeEnum::E_VerySatisfied);
}

std::string TargetModel::NameOf(const GoaldataConfig& goal, bool broken) { return Text(goal.DescriptionShort + (broken ? "_lost" : "")); }

std::string TargetModel::IconOf(const GoaldataConfig& goal, int worldId, const ActivityLevelInterface& levels) {
    bool coins = goal.GoalType == GoalKind::Win && goal.GoalID == static_cast<int>(GamePassTypeEnum::E_Coin);
    if (coins && levels.GoalIcon()) return levels.GoalIcon();
    return coins ? CoinModel::Instance().GetCoinSprite(worldId) : "UICommon:" + goal.Image;
}

std::vector<BoostModel> LevelStartModel::Offers() {
    std::vector<BoostModel> offers;
    for (int id : {1, 3, 5, 9})
        if (const BoostConfig* row = FindRow(GameConfigManager::Instance().BoostConfigs, id, &BoostConfig::Id)) offers.emplace_back(*row);
    return offers;
}

bool LevelStartModel::Helps(BoostTypeEnum boost, const CopyConfig& level, const ActivityLevelInterface& levels) {
    bool bringsCoins = boost == BoostTypeEnum::E_DoubleProfit || boost == BoostTypeEnum::E_AddComboTime;
    auto goal = static_cast<GamePassTypeEnum>(level.LevelPassType);
    return !bringsCoins || levels.PaysCoins() || goal == GamePassTypeEnum::E_Coin || goal == GamePassTypeEnum::E_ComboCoin;
}

LevelStartModel::LevelStartModel(std::shared_ptr<LevelModel> level, const ActivityLevelInterface& levels)
    : TheLevelModel(std::move(level)), Boosts(Offers()), levels(levels) {
    const CopyConfig* rules = TheLevelModel->StaticData();
    if (!rules) return;
    LevelIdx = rules->LevelId;
    Targets = TargetModel::Of(*rules);
    Suggested = levels.SuggestedBoosts(*rules);
    auto number = [](const BoostModel& boost) { return boost.StaticData->BoostId; };
    if (&levels != &ActivityUtils::LevelsOf()) std::ranges::sort(Boosts, {}, number);   // events have another order
    std::erase_if(Boosts, [&](const BoostModel& boost) { return !Helps(boost.StaticData->BoostId, *rules, levels); });
}

void LevelStartModel::Refresh() {
    for (BoostModel& boost : Boosts) boost.Refresh(levels.TakesFreeBoosts());
}

std::vector<Ref<Node>> LevelStartModel::ShowTargets(Node& row, int worldId) const {
    std::vector<Ref<Node>> cells;
    for (const TargetModel& target : Targets) {
        const GoaldataConfig& goal = *target.StaticData;
        StartTargetView cell;
        if (!cell.Make(&row)) break;
        cell.IconImage->SetSprite(TargetModel::IconOf(goal, worldId, levels));
        cell.NeverTransform->SetActive(target.IsForbidden());
        cell.CountText->SetText(std::to_string(target.Count));
        cell.CountTransform->SetActive(target.HasNumber());
        cell.NameText->SetText(TargetModel::NameOf(goal, false));
        TipBoxController::ShowOnTap(*cell.Button, Text(goal.Description, target.Count));
        cells.push_back(*cell.transform);
    }
    return cells;
}
