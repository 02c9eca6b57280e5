// What the pass sells: coins, the golden ticket, and in the last days both together.
#include "engine/core/PerRun.h"
#include "game/activity/battle_pass/BattlePassActivityModel.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/config/GameConfigManager.h"
#include "game/core/FindRow.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/Orders.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/UIManager.h"
#include "platform/Purchases.h"

static constexpr const char* mainWindow = "BattlePass/BattlePassMainUI";

// A ticket that was paid for may still be on its way.
static bool IsTicketOrdered() {
    const Orders& orders = Orders::Instance();
    return orders.IsPending(ShopProductType::PassTicket) || orders.IsPending(ShopProductType::PassGift);
}

static MonetizationIAPEventPlacement PlacementOf(int shopItem) {
    using enum MonetizationIAPEventPlacement;
    return shopItem == Pass().config().activity().GoldenTicketShopItem ? PlacementVavorevPass : PlacementVavorevPassLevelBundle;
}

void BattlePassActivityModel::ReportOffer(int shopItem) {
    const ShopConfig* row = GameConfigManager::Instance().GetShopConfig(shopItem);
    if (row)
        ZIRA::Instance().SendEvent(
            MonetizationIAPEvent{.eventType = MonetizationIAPEventType::Display,
                                 .extra = {.placement = PlacementOf(shopItem), .productId = row->Product_Id}});
}

// If the pass is open, or opens as soon as what was just bought is there, it shows what has come by itself.
static PerRun<bool> passOpens;
static bool ShowsInPass() { return *passOpens || UIManager::Instance().GetUIWindow(mainWindow); }

static void Buy(int shopItem, int coins, std::function<void()> bought = {}) {
    const ShopConfig* row = GameConfigManager::Instance().GetShopConfig(shopItem);
    bool bringsTicket = row && row->ProductType != ShopProductType::PassCoins;
    Pass().UpdateState();
    if (!row || !Pass().IsShown() || (bringsTicket && Pass().goldenTicketState())) return;
    if (bringsTicket && IsTicketOrdered()) return CommonUtils::ShowCommonWarning("UI_store_order_on_way");
    Order order{.ShopItemId = shopItem, .OfferId = Pass().ActivityId(), .Extra = {.placement = PlacementOf(shopItem)}};
    if (coins > 0) order.Rewards[PassCoinReward] = coins;
    *passOpens = bought != nullptr;
    Orders::Instance().Buy(std::move(order), [bought = std::move(bought)](bool delivered) {
        *passOpens = false;
        if (delivered && bought) bought();
    });
}

void BattlePassActivityModel::BuyGoldenTicket() { Buy(config().activity().GoldenTicketShopItem, 0); }
void BattlePassActivityModel::BuyLevelBundle(const BattlePassBundlesConfig& bundle, std::function<void()> bought) {
    const ShopConfig* row = GameConfigManager::Instance().GetShopConfig(bundle.ShopItemId);
    if (bundle.IsGift() && row && Purchases::Instance().IsPending(row->Product_Id))   // only one can be bought
        return CommonUtils::ShowCommonWarning("UI_store_order_on_way");
    Buy(bundle.ShopItemId, bundle.RewardCoins, std::move(bought));
}

// ---- Delivery. Coins wait for the next season if none takes them now

// The same shop item brings more coins the further the player is. Players beyond the last range get the largest bundle.
static const BattlePassBundlesConfig* BundleOf(const Order& order) {
    return LastRow(Pass().config().bundles, [&order](const BattlePassBundlesConfig& row) {
        return row.ShopItemId == order.ShopItemId && row.CoinRange[0] <= Pass().totalCoins();
    });
}

// Even if an order's details were lost, its shop item says what was bought.
static int CoinsOf(const Order& order) {
    if (const int* promised = order.Rewards.Find(PassCoinReward)) return *promised;
    const BattlePassBundlesConfig* bundle = BundleOf(order);
    return bundle ? bundle->RewardCoins : 0;
}

static void GiveCoins(Order order) {
    const BattlePassBundlesConfig* bundle = BundleOf(order);
    if (bundle && bundle->IsGift() && (order.OfferId.empty() || order.OfferId == Pass().ActivityId())) PlayerSave().BuyBattlePassGift = 1;
    order.Rewards = {{PassCoinReward, CoinsOf(order)}};
    if (ShowsInPass()) Orders::Instance().Book(order);
    else Orders::Instance().Give(order);
}

static void ReportFirst(Saved<bool>& bought, GameEventType event) {
    if (!bought) ZIRA::Instance().SendGameEvent(event);
    bought = true;
}

GOODS(PassCoins) {
    if (!Pass().IsOngoing() || CoinsOf(order) < 1) return false;
    GiveCoins(order);
    ReportFirst(Pass().storage()->IsBoughtLevel, GameEventType::GameEventHalloweenFirstBuyLevelup);
    return true;
}

// For the season in which it was ordered, or for the current one if the player wasn't in that season, or had a ticket for it already.
static bool GiveTicket(Order order) {
    std::optional<RewardList> late = Pass().OnBuyGoldenTicketOf(order.OfferId);
    if (!late && (!Pass().IsOngoing() || Pass().goldenTicketState())) return false;
    if (late) {
        order.Rewards = *late;
        Orders::Instance().Give(order);
        return true;
    }
    Pass().OnBuyGoldenTicket(CoinsOf(order));
    if (!ShowsInPass()) Orders::Instance().Notify("UI_pass_ticket_came");   // maybe days after the payment
    return true;
}

GOODS(PassTicket) {
    if (!GiveTicket(order)) return false;
    if (Pass().storage()) ReportFirst(Pass().storage()->IsBoughtVIP, GameEventType::GameEventHalloweenFirstBuyVip);
    return true;
}

GOODS(PassGift) {
    if (!Pass().IsOngoing() || CoinsOf(order) < 1 || !GiveTicket(order)) return false;
    GiveCoins(order);
    Orders::Instance().ReportSuccess(order, DiamondReward, 0);   // the ticket
    return true;
}
