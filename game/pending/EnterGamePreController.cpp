/*
 * Starts a level: readies the item pool, charges one energy, then enters the map, reports the
 * entry and resets the session with the active win-streak buffs. A refused charge opens the energy
 * purchase window instead and leaves the level unentered.
 */
#include "game/level/windows/EnterGamePreController.h"

#include "game/activity/challenge/win_streak/WinStreakActivityModel.h"
#include "game/boot/ClientMgr.h"
#include "game/boot/GameBIManager.h"
#include "game/config/MapTables.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"
#include "game/level/voziver/GameItemPool.h"
#include "game/level/windows/EnergyModel.h"
#include "game/services/ItemChange.h"
#include "game/shop/prompts/BuyEnergyController.h"

// Until the start window stands, every level begins at once, as the first three do.
void EnterGamePreController::Play(std::shared_ptr<LevelCollection> level, bool) {
    // Pool work comes before the charge, so it is done even for a start that is then refused.
    GameItemPool& pool = GameItemPool::Instance();
    pool.TryInit();
    pool.PrewarmAnimatorGame(ClientMgr::Instance().CurrMapId());
    pool.PreloadGame(*level);
    if (!EnergyModel::Instance().CostEnergy(1, {ItemChangeReason::PlayLevel, std::to_string(level->LevelId)})) {
        BuyEnergyController::Open();
        return;
    }
    // Reads and clears the flag in one step, so a retry is reported once and the next plain start
    // does not count as one. A refused charge returns earlier and leaves the flag set.
    bool retry = std::exchange(GameStaticMemberManager::Instance().IsRetryUINow, false);
    level->mHelperID = "-1";
    level->MapRoot->Enter();
    GameBIManager::Instance().EnterLevel(level->CopyConfig->LevelId, retry);
    level->ResetByGame(WinStreakActivityModel::Instance().GetActivedBuffs());
}
