#include "game/shop/StarterPackModel.h"

#include "game/activity/checkchain/CheckStep.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/core/FindRow.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/TopUIController.h"
#include "game/lobby/MainUIController.h"
#include "game/net/GameDay.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"
#include "game/shop/SaleUpdateEvent.h"
#include "game/shop/StarterPackController.h"
#include "game/shop/store/Orders.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

CHECK_STEP(CheckStarterPack) { return StarterPackModel::Instance().TryOpenDialog(true); }

// Older games sold it, and an order may still be on its way.
GOODS(CountedPack) { return StarterPackModel::Instance().GetReward() || (Orders::Instance().Give(order), true); }

const SpecialOfferConfig* StarterPackModel::GetFitConfig() const {
    constexpr int forMen = 101, forWomen = 102;
    const auto* player = RoleManager::Instance().mainRole();
    return FindRow(GameConfigManager::Instance().SpecialOfferConfigs, player && player->gender() == Gender::Female ? forWomen : forMen, &SpecialOfferConfig::Id);
}

bool StarterPackModel::CheckIfCanOpen(bool isAuto) const {
    if (OpenForever) return true;
    const StorageCook& save = PlayerSave();
    if (save.StarterPackBuyCount > 0 || !GetFitConfig()) return false;
    return !isAuto || !GameDay::IsToday(save.StarterPackLastPopTime);
}

bool StarterPackModel::CheckCanGetReward() const {
    return StorageManager::Instance().GetStorage<StorageCommon>().RevenueUSDCents != 0 && PlayerSave().StarterPackBuyCount < 1 &&
           GetFitConfig();
}

static void RefreshButton() {
    if (auto* lobby = UIManager::Instance().GetUIWindow<MainUIController>("Common/MainUI")) lobby->RefreshStarterPackBtn();
}

bool StarterPackModel::TryOpenDialog(bool isAuto) {
    bool earned = CheckCanGetReward();               // then it is no offer but his, and he hears of it at once
    if (!CheckIfCanOpen(isAuto && !earned) || (isAuto && !earned && ClientMgr::Instance().GetCurrLevelIdInCurMap() < 1011)) return false;
    StorageCook& save = PlayerSave();
    if (isAuto) save.StarterPackLastPopTime = GameDay::Now();
    ZIRA::Instance().SendGameEvent(isAuto ? GameEventType::GameEventStarterpackAutopop : GameEventType::GameEventStarterpackFrommainui);
    if (!StarterPackController::Open()) return false;
    if (save.StarterPackBeginTime == 0) ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideGiftPackagePops);
    save.StarterPackBeginTime = 1;
    RefreshButton();
    return true;
}

bool StarterPackModel::GetReward() {
    if (!CheckCanGetReward()) return false;
    const SpecialOfferConfig& pack = *GetFitConfig();
    RewardList rewards = CommonUtils::SumOfRewards(pack.RewardItemList, pack.RewardItemCountList);
    ++PlayerSave().StarterPackBuyCount;
    for (auto& [id, count] : rewards) CommonUtils::AddReward(id, count, {ItemChangeReason::ShopSaleSpin}, true, false);
    CommonGetRewardController::Open(rewards, TopUIController::ShowBalances);
    RefreshButton();
    EventDispatcher::Raise(SaleUpdateEvent{});
    return true;
}
