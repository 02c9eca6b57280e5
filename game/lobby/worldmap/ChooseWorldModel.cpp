#include "game/lobby/worldmap/ChooseWorldModel.h"

#include "game/config/WorldConfigManager.h"
#include "game/economy/RewardUtils.h"
#include "game/services/ItemChange.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

std::vector<WorldProgress> ChooseWorldModel::Worlds() {
    std::vector<WorldProgress> worlds;
    for (const WorldConfig& world : WorldConfigManager::Instance().WorldConfigs)
        if (world.WorldId < ClientMgr::MAP_99_ID) worlds.emplace_back(world);
    return worlds;
}

bool ChooseWorldModel::HasReward() { return std::ranges::any_of(Worlds(), &WorldProgress::CanClaimReward); }

void ChooseWorldModel::GetReward(const WorldProgress& world, int step) {
    int id = world.mWorldConfig->WorldId;
    if (CommonUtils::HasClaimedWorldProgressReward(id, step)) return;
    CommonUtils::ClaimWorldProgressReward(id, step);
    CommonUtils::AddRewards(CommonUtils::RewardStringToData(world.Rewards(step)),
                            {ItemChangeReason::WorldBonus, std::to_string(id), std::to_string(step)});
}
