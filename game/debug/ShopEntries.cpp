// Sales and offers.
#include "game/config/GameConfigManager.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/core/DebugFlags.h"
#include "game/core/GameDay.h"
#include "game/core/TextUtils.h"
#include "game/debug/DebugMenu.h"
#include "game/save/StorageCook.h"
#include "game/shop/SaleUpdateEvent.h"
#include "game/shop/SpecialOfferSaleModel.h"
#include "game/shop/StarterPackModel.h"
#include "game/shop/prompts/PropPurchaseUIModel.h"
#include "game/shop/prompts/ResourceAbsentUIModel.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"

using DebugMenu::Close, DebugMenu::Tell;

static void ForgetSales() {
    PlayerSave().SaleData.Clear();
    PlayerSave().SpecialOfferSaleData.Clear();
    EventDispatcher::Raise(SaleUpdateEvent{});
}
static void ForgetGemSales() {
    PlayerSave().StoreSaleData.Clear();
    PlayerSave().NewRovaPopWindowTime = 0;
    PlayerSave().NewRovaBuyState.Clear();
    EventDispatcher::Raise(StoreSaleUpdateEvent{});
}
static void EndGemSales(const std::string& seconds, const std::string&) {
    int64_t end = GameDay::Now() + int64_t{ParseNumber<int>(seconds).value_or(10)} * 1000;
    int sales = 0;
    for (const ShopConfig& pack : GameConfigManager::Instance().ShopConfigs) {
        StoreSaleModel::Sale sale = StoreSaleModel::Instance().GetGemSaleConfig(pack.Id);
        if (!sale) continue;
        const_cast<int64_t&>(sale->EndTime) = end;
        ++sales;
    }
    if (sales == 0) return Tell("There are none");
    EventDispatcher::Raise(StoreSaleUpdateEvent{});
}
static void ForgetStarterPack() {
    StorageCook& save = PlayerSave();
    save.StarterPackBeginTime = save.StarterPackLastPopTime = 0;
    save.StarterPackBuyCount = 0;
}
static void ForgetBoostOffer() {
    StorageCook& save = PlayerSave();
    save.BoostSpecialOfferBoostId = 0;
    save.BoostSpecialOfferBuyTimeDic.Clear();
}
static void TellFailedOrder() {
    NoticeController::Open(UIManager::Instance(), {.DescString = Text("&key.UI_store_common_offlineerr_text"),
                                                   .OKCallback = [] { UIManager::Instance().OpenWindow("Common/ContactUs", UIWindowType::PopupTip); },
                                                   .HasCloseButton = false});
}

static const DebugArea shop("Shop", {
    {"Machines cost nothing", [] {
         bool on = DebugFlags::Current().FreeUpgrades = !DebugFlags::Current().FreeUpgrades;
         Tell(on ? "A tap on a machine of the upgrade shop raises it by one level" : "Machines have their price again");
     }},
    {"Forget the sales", ForgetSales},
    {"Forget the gem sales", ForgetGemSales},
    {"Get all coupons", [] { StoreSaleModel::Instance().TakeCoupons(); }},
    {"The gem sales end in", "seconds, or nothing: 10", EndGemSales},
    {"Announce a gem sale", [] { Close(); StoreSaleModel::Instance().TryOpenNoticeDialog(); }},
    {"Keep the Welcome Pack open", [] { StarterPackModel::Instance().OpenForever = true; }},
    {"Forget the Welcome Pack", ForgetStarterPack},
    {"Forget the boost offer", ForgetBoostOffer},
    {"Quick purchase", [] { Close(); PropPurchaseUIModel::Instance().OpenPropPurchase(1004); }},
    {"Something is missing", [] { Close(); ResourceAbsentUIModel::Instance().OpenResourceAbsent(1001, {}); }},
    {"Show a failed order", TellFailedOrder},
});
