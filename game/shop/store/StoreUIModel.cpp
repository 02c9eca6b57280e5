#include "game/shop/store/StoreUIModel.h"

#include "engine/core/Log.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/Balance.h"
#include "game/core/FindRow.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/RewardKinds.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/Orders.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIWindow.h"
#include "game/world/CareerUtils.h"
#include "platform/Purchases.h"
#include "proto/account.pb.h"

using Tessaly::Network::API::Protocol::CGetTestGroups, Tessaly::Network::API::Protocol::SGetTestGroups;

static std::string KeyOf(BoostTypeEnum boost) { return std::to_string(static_cast<int>(boost)); }

static void Report(BoostTypeEnum boost, int change, int now, const ItemChangeReasonArgs& why) {
    ZIRA::Instance().SendItemChangeEvent(Item::Boost, change, now, why.Of(KeyOf(boost)), KeyOf(boost));
}

static const RewardKind boosts(RewardType::Boost, {
    .Give = [](const RewardsConfig& reward, int count, const ItemChangeReasonArgs& reason, bool isIpa) {
        if (isIpa) StoreUIModel::Instance().AddBoostsFromIpaData(reward.BoostId, count);
        StoreUIModel::Instance().AddBoost(reward.BoostId, count, reason);
    },
    .Held = [](const RewardsConfig& reward) { return StoreUIModel::Instance().BoostCount(reward.BoostId); },
    .Cost = [](const RewardsConfig& reward, int count, const ItemChangeReasonArgs& reason) {
        StoreUIModel::Instance().UseBoost(reward.BoostId, count, reason);
    }});

int StoreUIModel::BoostCount(BoostTypeEnum boost) const { return PlayerSave().BoostsData.Get(KeyOf(boost)); }

bool StoreUIModel::AddBoost(BoostTypeEnum boost, int count, const ItemChangeReasonArgs& reason) {
    if (count < 1) return false;
    int now = AddClamped(BoostCount(boost), count);
    PlayerSave().BoostsData.Set(KeyOf(boost), now);
    Report(boost, count, now, reason);
    EventDispatcher::Raise(RefreshBoostStoreEvent{});
    return true;
}

bool StoreUIModel::UseBoost(BoostTypeEnum boost, int count, const ItemChangeReasonArgs& reason, bool raiseEvents) {
    int held = BoostCount(boost);
    if (count < 1 || held < count) return false;
    PlayerSave().BoostsData.Set(KeyOf(boost), held - count);
    if (raiseEvents) EventDispatcher::Raise(RefreshBoostStoreEvent{});
    EventDispatcher::Raise(UseItemEvent{boost});
    // A player who has used the boost needs no guide to it any more.
    static constexpr std::pair<BoostTypeEnum, GuideStepEnum> guides[] = {{BoostTypeEnum::E_SuperCook, GuideStepEnum::E_SuperBoost},
                                                                         {BoostTypeEnum::E_DoubleProfit, GuideStepEnum::E_DoubleProfit},
                                                                         {BoostTypeEnum::E_InstantCook, GuideStepEnum::E_InstantBoost}};
    for (auto [used, step] : guides)
        if (used == boost && !WorldGuideManager::Instance().IsFinished(step)) WorldGuideManager::Instance().SaveStep(step);
    Report(boost, -count, held - count, reason);
    return true;
}

const BoostConfig* StoreUIModel::GetBoostConfigByBoostId(BoostTypeEnum boost) const {
    return FindRow(GameConfigManager::Instance().BoostConfigs, boost, &BoostConfig::BoostId);
}

bool StoreUIModel::IsBoostUnlocked(BoostTypeEnum boost) const {
    if (GetBoostsFromIpaData(boost) > 0) return true;
    const BoostConfig* row = GetBoostConfigByBoostId(boost);
    return row && CommonUtils::IsOpenFrom(row->UnlockLevel);
}

int StoreUIModel::PriceOf(const BoostConfig& boost) const { return IsBoostFreeBuy(boost.BoostId) ? 0 : boost.CostDiamond; }

bool StoreUIModel::BuyBoost(const BoostConfig& boost, const BIIAPExtra& extra) {
    if (TakeFreeBoost(boost)) return true;
    if (!DiamondModel::Instance().CostDiamond(boost.CostDiamond, {ItemChangeReason::BuyBoost, std::to_string(boost.Id)})) {
        OpenStore(UIWindowType::PopupTip, StoreType::Purchase, extra);
        return false;
    }
    AddBoostBuyCount(boost.BoostId, 1);
    return AddBoost(boost.BoostId, boost.BuyCount, {ItemChangeReason::BuyBoost});
}

bool StoreUIModel::IsBoostFreeBuy(BoostTypeEnum boost) const {
    const BoostConfig* row = GetBoostConfigByBoostId(boost);
    return row && row->IsFreeInTutorial && IsBoostUnlocked(boost) && PlayerSave().BoostsBuyData.Get(KeyOf(boost)) == 0;
}

bool StoreUIModel::TakeFreeBoost(const BoostConfig& boost) {
    if (!IsBoostFreeBuy(boost.BoostId)) return false;
    AddBoostBuyCount(boost.BoostId, 1);
    return AddBoost(boost.BoostId, boost.BuyCount, {ItemChangeReason::Fte});
}

// Purchases are counted only for boosts in the tables.
static void AddTo(auto& counts, BoostTypeEnum boost, int count) {
    int id = static_cast<int>(boost);
    if (count < 1 || id < 1 || id > static_cast<int>(GameConfigManager::Instance().BoostConfigs.size())) return;
    counts.Set(KeyOf(boost), AddClamped(counts.Get(KeyOf(boost)), count));
}
void StoreUIModel::AddBoostBuyCount(BoostTypeEnum boost, int count) { AddTo(PlayerSave().BoostsBuyData, boost, count); }
void StoreUIModel::AddBoostsFromIpaData(BoostTypeEnum boost, int count) { AddTo(PlayerSave().BoostsFromIpaData, boost, count); }
int StoreUIModel::GetBoostsFromIpaData(BoostTypeEnum boost) const { return PlayerSave().BoostsFromIpaData.Get(KeyOf(boost)); }

// ---- The shop

void StoreUIModel::Purchase(int shopId, const BIIAPExtra& extra) { Orders::Instance().Buy({.ShopItemId = shopId, .Extra = extra}); }

bool StoreUIModel::OftenLeavesWithoutBuying() const {
    uint64_t paid = StorageManager::Instance().GetStorage<StorageCommon>().RevenueUSDCents;
    return PlayerSave().OpenStoreTimesWithoutPayment >= (paid < 199 ? 0 : paid < 499 ? 5 : paid < 4999 ? 10 : 20);
}

std::string StoreUIModel::GetPrice(int shopId) const {
    const ShopConfig* row = GameConfigManager::Instance().GetShopConfig(shopId);
    if (!row) return {};
    std::string known = Purchases::Instance().PriceOf(row->Product_Id);
    return known.empty() ? Utils::FormatMoney(row->Price) : known;
}

void StoreUIModel::GetShowShopItemsByOrder(std::vector<const ShopConfig*>& goods) const {
    const auto& paid = PlayerSave().RechargedValues;
    float last = paid.Empty() ? 0 : paid[paid.Size() - 1];
    std::ranges::stable_sort(goods, {}, &ShopConfig::Price);
    auto dearer = std::ranges::find_if(goods, [last](const ShopConfig* row) { return row->Price > last; });
    if (dearer == goods.begin()) return;   // all cost more than the last purchase
    // First the dearest at or below the last price paid, then the dearer ones upwards, then the cheaper ones downwards.
    std::rotate(goods.begin(), dearer - 1, goods.end());
    std::reverse(goods.end() - (dearer - goods.begin() - 1), goods.end());
}

void StoreUIModel::TryGetNewStoreTest() {
    if (PlayerSave().AlwaysNewStore) return;
    APIManager::Instance().Send(
        *this, CGetTestGroups(),
        [](const SGetTestGroups& reply) {
            if (std::ranges::count(reply.group_ids(), "ShopUiTest_B")) PlayerSave().AlwaysNewStore = true;
        },
        [](ErrorCode error, const std::string& text, const SGetTestGroups*) {
            Log::Info("No test groups: {}, {}", static_cast<int>(error), text);
        });
}
