#include "game/level/windows/EnterGamePreController.h"

#include "game/activity/challenge/win_streak/WinStreakActivityModel.h"
#include "game/activity/framework/EActivityType.h"
#include "game/world/ClientMgr.h"
#include "game/config/MapTables.h"
#include "game/economy/EnergyModel.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"
#include "game/level/voziver/GameItemPool.h"
#include "game/level/windows/EnterGameUIController.h"
#include "game/services/GameBIManager.h"
#include "game/services/ItemChange.h"
#include "game/shop/prompts/BuyEnergyController.h"
#include "game/world/UpdateCheckManager.h"

static constexpr int lastWithoutWindow = 1003;

void EnterGamePreController::Play(std::shared_ptr<LevelCollection> level, bool withStartGuide) {
    if (level->LevelId > lastWithoutWindow) {
        EnterGameUIController::Open(level, withStartGuide);
        UpdateCheckManager::Instance().AddUpdateTime(0.3f);
    } else if (HasEnergy()) {
        Begin(*level, {}, "-1");
    }
}

bool EnterGamePreController::HasEnergy() {
    if (!EnergyModel::Instance().IsEnergyEmpty()) return true;
    BuyEnergyController::Open();
    return false;
}

void EnterGamePreController::Begin(LevelCollection& level, std::vector<BoostTypeEnum> boosts, std::string helperId) {
    int id = level.ActivityType == EActivityType::NONE ? level.LevelId : level.ActivityLevelId;
    if (!level.MapRoot || !EnergyModel::Instance().CostEnergy(1, {ItemChangeReason::PlayLevel, std::to_string(id)})) return;
    GameItemPool& pool = GameItemPool::Instance();
    pool.TryInit();
    pool.PrewarmAnimatorGame(ClientMgr::Instance().CurrMapId());
    pool.PreloadGame(level);

    for (BoostTypeEnum boost : WinStreakActivityModel::Instance().GetActivedBuffs()) boosts.push_back(boost);
    bool retry = std::exchange(GameStaticMemberManager::Instance().IsRetryUINow, false);
    level.mHelperID = std::move(helperId);
    level.MapRoot->Enter();
    GameBIManager::Instance().EnterLevel(level.LevelId, retry);
    level.ResetByGame(std::move(boosts));
}
