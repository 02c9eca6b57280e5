#include "game/shop/StarterPackModel.h"

#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/economy/Presents.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"
#include "game/shop/SaleUpdateEvent.h"
#include "game/shop/StarterPackController.h"
#include "game/shop/store/Orders.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/CareerUtils.h"

CHECK_STEP(CheckStarterPack) { return StarterPackModel::Instance().TryOpenDialog(true); }

static Order OrderOf(const SpecialOfferConfig& pack) {
    return {.ShopItemId = pack.ShopItemId, .Rewards = StarterPackModel::Instance().Contents()};
}

// Older versions sold this pack, and an order may still arrive. The player gets what they paid for, even if the present is claimed already.
GOODS(CountedPack) {
    StarterPackModel& present = StarterPackModel::Instance();
    const SpecialOfferConfig* pack = present.GetFitConfig();
    Order whole = order;
    if (!Orders::Restore(whole, std::span(pack, pack ? 1 : 0), &SpecialOfferConfig::ShopItemId, OrderOf)) return false;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventStarterpackBuysuc, order.Extra.productId);
    if (!present.GetReward()) Orders::Instance().Give(whole);
    return true;
}

const SpecialOfferConfig* StarterPackModel::GetFitConfig() const {
    constexpr int forMen = 101, forWomen = 102;
    const auto* player = RoleManager::Instance().mainRole();
    const std::vector<SpecialOfferConfig>& packs = GameConfigManager::Instance().SpecialOfferConfigs;
    const SpecialOfferConfig* own = FindRow(packs, player && player->gender() == Gender::Female ? forWomen : forMen, &SpecialOfferConfig::Id);
    return own || packs.empty() ? own : &packs.front();
}

RewardList StarterPackModel::Contents() const {
    RewardList rewards;
    const SpecialOfferConfig* pack = GetFitConfig();
    for (size_t i = 0; pack && i < std::min(pack->RewardItemList.size(), pack->RewardItemCountList.size()); ++i) {
        auto [id, count] = RoleManager::ReplaceOwned(pack->RewardItemList[i], pack->RewardItemCountList[i]);
        rewards[id] += count;
    }
    return rewards;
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

bool StarterPackModel::TryOpenDialog(bool isAuto) {
    if (!CheckIfCanOpen(isAuto) || (isAuto && !CommonUtils::IsOpenFrom(1011))) return false;
    StorageCook& save = PlayerSave();
    if (isAuto) save.StarterPackLastPopTime = GameDay::Now();
    ZIRA::Instance().SendGameEvent(isAuto ? GameEventType::GameEventStarterpackAutopop : GameEventType::GameEventStarterpackFrommainui);
    if (!StarterPackController::Open()) return false;
    if (save.StarterPackBeginTime == 0) ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideGiftPackagePops);
    save.StarterPackBeginTime = 1;
    EventDispatcher::Raise(RefreshPurchaseStoreEvent{});
    return true;
}

bool StarterPackModel::GetReward() {
    if (!CheckCanGetReward()) return false;
    RewardList rewards = Contents();
    ++PlayerSave().StarterPackBuyCount;
    for (auto& [id, count] : rewards) CommonUtils::AddReward(id, count, {ItemChangeReason::ShopSaleSpin}, true);
    Presents::Show(rewards);
    EventDispatcher::Raise(RefreshPurchaseStoreEvent{});
    EventDispatcher::Raise(SaleUpdateEvent{});
    return true;
}
