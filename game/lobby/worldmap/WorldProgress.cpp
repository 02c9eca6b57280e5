/*
 * Works out how far a player is with one world's stars. The constructor walks the world's maps in
 * the save once and counts the won levels by star; the other methods compare these counts with the
 * world's level total and look up claimed rewards at the moment of the call. After another win, a
 * new object is needed to see it.
 */
#include "game/lobby/worldmap/WorldProgress.h"

#include "engine/core/Log.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/save/StorageCook.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

WorldProgress::WorldProgress(const WorldConfig& world)
    : mWorldConfig(&world), isUnlock(ClientMgr::Instance().WorldIdMax() >= world.WorldId), totalLevelAmount(world.MaxLevelAmount) {
    const auto& maps = PlayerSave().UpgradeData.MapUpgradeData;
    for (const WorldMapConfig& map : world.MapConfigs) {
        const StorageCookUpgradeData* played = maps.Find(std::to_string(map.MapId));
        if (!played) continue;
        for (auto& [level, result] : played->LevelResults) {
            auto id = ParseNumber<int>(level);
            if (!id) Log::Error("The save has an invalid level: {}", level);
            int star = CommonUtils::GetSubLevelFromLevelId(id.value_or(0));
            if (result->Success && star >= 1 && star <= 3) ++amounts[static_cast<size_t>(star - 1)];
        }
    }
}

int WorldProgress::GetCurrStarStep() const {
    // With a total of 10 and counts of 10, 7 and 0, this gives 1 until the first star is claimed,
    // then 2, which cannot be claimed yet at 7 of 10.
    for (int step = 1; step <= 3; ++step)
        if (Amount(step) < totalLevelAmount || !CommonUtils::HasClaimedWorldProgressReward(mWorldConfig->WorldId, step)) return step;
    return -1;
}

bool WorldProgress::CanClaimReward() const {
    int step = GetCurrStarStep();
    return isUnlock && step != -1 && Amount(step) >= totalLevelAmount;
}

const std::string& WorldProgress::Rewards(int step) const {
    return step == 1 ? mWorldConfig->Sublevel1Rewards : step == 2 ? mWorldConfig->Sublevel2Rewards : mWorldConfig->Sublevel3Rewards;
}
