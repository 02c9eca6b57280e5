#include "game/spare/TaskBonus.h"

#include "engine/core/Random.h"
#include "game/config/GameConfigManager.h"
#include "game/core/FindRow.h"
#include "game/economy/RewardUtils.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ItemChange.h"

#include <cmath>

DailyTaskBonusState TaskBonus::GetDailyTaskBonusState() {
    if (PlayerSave().LastTaskBonusClaimed) return DailyTaskBonusState::ENDED;
    bool all = DailyTaskModel::Instance().GetFinishDailyTaskNum() >= DailyTaskModel::Slots;
    return all ? DailyTaskBonusState::CLAM : DailyTaskBonusState::ONTASK;
}

// The amount is random, mostly around the average; if it falls outside the limits, it is the minimum.
void TaskBonus::RefreshDailyBonus() {
    const std::vector<TaskBonusConfig>& rows = GameConfigManager::Instance().TaskBonusConfigs;
    std::vector<int> weights;
    for (const TaskBonusConfig& row : rows) weights.push_back(row.Probability);
    const TaskBonusConfig* row = rows.empty() ? nullptr : &rows[static_cast<size_t>(Random::Instance().Weighted(weights))];
    double amount = row ? std::nearbyint(row->Average + Random::Instance().Normal() * row->Difference) : 0;
    StorageCook& save = PlayerSave();
    save.LastTaskBonusClaimed = false;
    save.CurrentTaskBonusId = row ? row->Id : 0;
    save.CurrentTaskBonusCount = !row ? 0 : amount < row->Min || amount > row->Max ? row->Min : static_cast<int>(amount);
}

std::pair<int, int> TaskBonus::GetDailyTaskBonus() {
    const GameConfigManager& tables = GameConfigManager::Instance();
    const TaskBonusConfig* row = FindRow(tables.TaskBonusConfigs, PlayerSave().CurrentTaskBonusId.Get(), &TaskBonusConfig::Id);
    int reward = !row ? 0 : row->BoostId == BoostTypeEnum{} ? DiamondReward : static_cast<int>(row->BoostId);
    if (!tables.GetReward(reward)) return {};
    return {reward, PlayerSave().CurrentTaskBonusCount};
}

bool TaskBonus::ClaimDailyTaskBonusReward() {
    auto [reward, count] = GetDailyTaskBonus();
    if (count < 1 || GetDailyTaskBonusState() != DailyTaskBonusState::CLAM) return false;
    PlayerSave().LastTaskBonusClaimed = true;
    CommonUtils::AddReward(reward, count, {ItemChangeReason::TaskBonus});
    StorageManager::Instance().SaveToLocal();
    return true;
}
