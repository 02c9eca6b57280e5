/*
 * Keeps the sales that the server offers and decides what the player may open or buy. A request
 * that is due leads through the subclass's RequestSales to SetSales, which has Read turn each
 * bundle into sales and replaces the list. Purchases, the last showing and conditions once met
 * live in the save, reached through StateOf by the sale's ActivityBundleId. Changes to the list by
 * SetSales and to the purchase counts raise SaleUpdateEvent, on which open windows redraw.
 */
#include "game/shop/SaleModel.h"

#include "engine/core/Log.h"
#include "game/config/GameConfigManager.h"
#include "game/core/GameDay.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/downloads/DownloadManager.h"
#include "game/economy/RewardUtils.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/OpsEvent.h"
#include "game/services/ZIRA.h"
#include "game/shop/CommonSaleModel.h"
#include "game/shop/SaleUpdateEvent.h"
#include "game/shop/SpecialOfferSaleModel.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/ui/EventDispatcher.h"

COLUMNS(SaleConfig, Id, ShopItemId, MaxBuyCount, OpenType, OpenTypeParam, Discount, RewardItemList, RewardItemCountList, ShowUI, Title)
COLUMNS(SaleBundle, StoredAs(id, "BundleId"), StoredAs(start, "StartTime"), StoredAs(end, "EndTime"), StoredAs(config, "Config"),
        StoredAs(manualEnd, "ManualEnd"), StoredAs(files, "ResourcePath"))

int SaleConfig::DiscountPercent() const { return ParseNumber<int>(std::string_view(Discount).substr(0, Discount.find('%'))).value_or(0); }

// Does nothing before the login. Each model then decides for itself whether its data is old enough
// to ask again.
void SaleModel::RequestSeasons() {
    if (!APIManager::Instance().HasLogin()) return;
    ActivityModel::Instance().RequestActivityInfosFromServer();
    CommonSaleModel::Instance().RequestActivityInfosFromServer();
    SpecialOfferSaleModel::Instance().RequestActivityInfosFromServer();
    StoreSaleModel::Instance().RequestActivityInfosFromServer();
}

void SaleModel::RequestActivityInfosFromServer() {
    // SetSales is what sets `fetchedAt`, so a request that fails doesn't start the waiting time
    // and the next call can ask again.
    if (!CommonUtils::IsLocalConfigValid(fetchedAt, GameConfigManager::Instance().GlobalConfig.ServerActivityDataFetchCD)) RequestSales();
}

bool SaleModel::IsUsable(const SaleConfig& sale) {
    return GameConfigManager::Instance().ShopConfigsDic.Find(sale.ShopItemId) &&
           CommonUtils::AreRewards(sale.RewardItemList, sale.RewardItemCountList);
}

// A sale that can't be used is skipped; the others stay.
void SaleModel::SetSales(const std::vector<SaleBundle>& bundles, int64_t sentAt) {
    // An answer without sales counts as a fetch too, and empties the list.
    fetchedAt = std::to_string(sentAt);
    sales.clear();
    for (const SaleBundle& bundle : bundles) {
        std::vector<SaleConfig> offered;
        if (!Read(bundle, offered)) {
            Log::Warning("The sale {} cannot be used", bundle.id);
            continue;
        }
        // The files belong to the bundle, so they are registered once for it, before its single
        // sales are checked.
        SetResources(bundle.id, bundle.files, bundle.end);
        for (SaleConfig& sale : offered) {
            // Read may give each sale an id of its own, which a bundle with several sales needs
            // because purchases are counted by it. Otherwise the bundle's id serves.
            // ServerActivityBundleId keeps the bundle's id either way, for the check of its files.
            if (sale.ActivityBundleId.empty()) sale.ActivityBundleId = bundle.id;
            sale.ServerActivityBundleId = bundle.id;
            sale.StartTime = bundle.start;
            sale.EndTime = bundle.end;
            sale.ManualEnd = bundle.manualEnd;
            // This is just a warning; the sale can still be added below.
            if (sale.OpenType.size() != sale.OpenTypeParam.size())
                Log::Warning("The sale {} needs a value for each condition: one without a value is ignored", bundle.id);
            if (IsUsable(sale))
                sales.push_back(std::make_shared<const SaleConfig>(std::move(sale)));
            else
                Log::Warning("The sale {} has an unknown product or invalid rewards", bundle.id);
        }
    }
    CheckActivityResState();
    SceneType scene = SceneFsm::Instance().GetCurrSceneType();
    if (scene == SceneType::Game || scene == SceneType::World) TryPullBundleRes();   // other scenes: when the next restaurant or map opens
    // Comes last, so that listeners find the complete new list.
    EventDispatcher::Raise(SaleUpdateEvent{});
}

// Clearing `fetchedAt` makes the next request count as the first. No SaleUpdateEvent is raised
// here, so open windows don't hear of it.
void SaleModel::Forget() {
    fetchedAt.clear();
    sales.clear();
}

void SaleModel::TryPullBundleRes() { PullResources(ActivityResType::Bundle); }

// With MaxBuyCount 1 a count of 0 passes and a count of 1 doesn't; MaxBuyCount 0 sells nothing.
bool SaleModel::IsSaleAvailable(const SaleConfig& sale) const { return StateOf(sale.ActivityBundleId).BuyCount < sale.MaxBuyCount; }

bool SaleModel::IsOnSale(const SaleConfig& sale) const {
    // Looks the sale up by id in the current list, because the caller may hold an older copy whose
    // ManualEnd is out of date.
    auto isThis = [&sale](const Sale& each) { return !each->ManualEnd && each->ActivityBundleId == sale.ActivityBundleId; };
    return IsSaleAvailable(sale) && std::ranges::any_of(sales, isThis);
}

// Though const, this can change the save: it remembers there that the player has met the
// conditions.
bool SaleModel::CheckIfCanOpen(const SaleConfig& sale, bool isAuto) const {
    StorageCookSale& state = StateOf(sale.ActivityBundleId);
    if (isAuto && GameDay::IsToday(state.LastPopTime)) return false;
    int64_t now = APIManager::Instance().GetServerTime();
    // Both bounds are exclusive: a sale from 1000 to 2000 can open from 1001 to 1999. Its bundle's
    // files must be there as well, since the window may need them.
    if (sale.ManualEnd || now <= sale.StartTime || now >= sale.EndTime || !IsActivityResourcesDownloaded(sale.ServerActivityBundleId))
        return false;
    // Stands before the conditions are tested, so that a sale the player can't buy now doesn't
    // record them as met.
    if (!IsSaleAvailable(sale)) return false;
    // Once a player has met the conditions, the sale stays open to them.
    if (!state.IsIgnoreOpenType) state.IsIgnoreOpenType = ActivityModel::CheckOpenType(sale.OpenType, sale.OpenTypeParam);
    return state.IsIgnoreOpenType;
}

static void Send(const std::string& offer, OpsEventAction action, const std::string& data2 = {}) {
    OpsEvent event;
    event.eventId = offer;
    event.eventType = OpsEventType::Sale;
    event.eventAction = action;
    event.data1 = "lobby";
    event.data2 = data2;
    ZIRA::Instance().SendEvent(event);
}

void SaleModel::Report(const SaleConfig& sale, OpsEventAction action, const std::string& data2) {
    if (!sale.ServerActivityBundleId.empty()) Send(sale.ActivityBundleId, action, data2);   // the server doesn't know local offers
}

// OfferId carries the id under which the save counts purchases; Deliver relies on that.
Order SaleModel::OrderOf(const SaleConfig& sale) {
    return {.ShopItemId = sale.ShopItemId,
            .OfferId = sale.ActivityBundleId,
            .Rewards = CommonUtils::SumOfRewards(sale.RewardItemList, sale.RewardItemCountList)};
}

bool SaleModel::Deliver(Order order) {
    auto shopItem = [](const Sale& sale) { return sale->ShopItemId; };
    // Restore gets the current sales, their product ids and OrderOf to refill an order that lost
    // its contents. If it fails, nothing has been counted or given yet.
    if (!Orders::Restore(order, sales, shopItem, [](const Sale& sale) { return OrderOf(*sale); })) return false;
    AddBuyCount(order.OfferId);
    // Sent without Report, which needs the whole sale: here there is just the order's id, and the
    // sale may have left the list.
    Send(order.OfferId, OpsEventAction::PopPurchaseSuccess);
    Orders::Instance().Give(order);
    return true;
}

// CheckIfCanOpen reads this time when `isAuto` is set, so the sale won't open by itself again on
// the same game day.
void SaleModel::MarkShown(const SaleConfig& sale) { StateOf(sale.ActivityBundleId).LastPopTime = GameDay::Now(); }

void SaleModel::AddBuyCount(const std::string& activityBundleId) {
    // Raises the count before the event, so that windows which ask IsSaleAvailable in response see
    // the new number.
    ++StateOf(activityBundleId).BuyCount;
    EventDispatcher::Raise(SaleUpdateEvent{});
}
