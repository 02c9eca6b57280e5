#include "game/level/windows/EnterGamePreController.h"

#include "game/config/MapTables.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/offers/BuyEnergyController.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/EnterGameUIController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/NewUpgradeShopModel.h"

static constexpr int lastWithoutWindow = 1003;

void EnterGamePreController::Play(std::shared_ptr<LevelCollection> level, bool withStartGuide, bool retry) {
    if (level->LevelId > lastWithoutWindow) {
        EnterGameUIController::Open(level, withStartGuide, retry);
        UpdateCheckManager::Instance().AddUpdateTime(0.3f);
    } else if (EnsureEnergy()) {
        Begin(*level, {}, "-1", retry);
    }
}

void EnterGamePreController::Retry(LevelCollection& level) {
    CheckChainModel::Instance().NoCheck21 = true;
    GameEventDispatcher::Dispatch(GameRefreshEvent{.Retry = true});
    level.MapRoot->Exit();
    Play(level.SceneFsmGame->lvCollection, false, true);
}

bool EnterGamePreController::EnsureEnergy() {
    if (!EnergyModel::Instance().IsEnergyEmpty()) return true;
    BuyEnergyController::Open();
    return false;
}

bool EnterGamePreController::CanRetry(const LevelCollection& level) { return level.LevelId > lastWithoutWindow || EnsureEnergy(); }

bool EnterGamePreController::Begin(LevelCollection& level, std::vector<BoostTypeEnum> boosts, std::string helperId, bool retry) {
    ActivityLevelInterface& levels = ActivityUtils::LevelsOf(level);
    level.SceneFsmGame->EnergyPaid = false;          // the try before this one may have cost some
    if (!level.MapRoot || !levels.Pay(level)) return false;
    GameItemPool& pool = GameItemPool::Instance();
    pool.TryInit();
    pool.PreloadGame(level);

    if (levels.TakesFreeBoosts())
        for (BoostTypeEnum boost : ActivityUtils::FreeBoosts()) boosts.push_back(boost);
    level.mHelperID = std::move(helperId);
    if (level.IsOrdinary()) NewUpgradeManager::Instance().GetModel(level.MapId).ShowAtOnce();   // events only borrow the kitchen
    level.MapRoot->Enter(retry && !level.IsOrdinary());
    GameBIManager::Instance().EnterLevel(level, retry);
    level.ResetByGame(std::move(boosts));
    return true;
}
