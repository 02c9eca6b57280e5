#include "game/shop/CommonSaleModel.h"

#include "game/activity/checkchain/CheckStep.h"
#include "game/save/StorageCook.h"
#include "game/shop/SaleController.h"
#include "game/shop/SaleRequest.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"

using namespace Tessaly::Network::API::Protocol;

CHECK_STEP(CheckSaleBag) { return CommonSaleModel::Instance().TryOpenDialog(); }

GOODS(SaleBundle) { return CommonSaleModel::Instance().Deliver(order); }

void CommonSaleModel::Ask() { AskForSales<CGetResBundles, SGetResBundles>(*this); }

StorageCookSale& CommonSaleModel::StateOf(const std::string& activityBundleId) const {
    return PlayerSave().SaleData.GetOrAdd(activityBundleId);
}

bool CommonSaleModel::Read(const SaleBundle& bundle, std::vector<SaleConfig>& offered) {
    auto text = JsonDocument::Parse(bundle.config);
    ReadContext context;
    SaleConfig sale;
    if (!text || !ReadRecord(sale, text->Root()["config"], context)) return false;
    AddWords(text->Root()["i18n"]);
    offered.push_back(std::move(sale));
    return true;
}

std::vector<CommonSaleModel::Sale> CommonSaleModel::Offered() const {
    std::vector<Sale> offered;
    std::ranges::copy_if(Sales(), std::back_inserter(offered), [this](const Sale& sale) { return CheckIfCanOpen(*sale, false); });
    std::ranges::stable_sort(offered, {}, [](const Sale& sale) { return sale->EndTime; });
    return offered;
}

bool CommonSaleModel::OpenSaleUI(const Sale& sale) const {
    if (!sale) return false;
    BIIAPExtra extra{.placement = MonetizationIAPEventPlacement::PlacementSale,
                     .data1 = StoreUIModel::Instance().GetPrice(sale->ShopItemId),
                     .data2 = sale->ActivityBundleId};
    return SaleController::Open({sale}, extra, [this](const SaleConfig& each) { return IsSaleAvailable(each); });
}

bool CommonSaleModel::TryOpenDialog() {
    auto told = std::ranges::find_if(Sales(), [this](const Sale& sale) { return CheckIfCanOpen(*sale, true); });
    if (told == Sales().end()) return false;
    Sale sale = *told;
    PopShown(*sale);
    return OpenSaleUI(sale);
}
