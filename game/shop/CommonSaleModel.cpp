#include "game/shop/CommonSaleModel.h"

#include "game/activity/checkchain/CheckStep.h"
#include "game/save/StorageCook.h"
#include "game/shop/SaleController.h"
#include "game/shop/SaleRequest.h"
#include "game/shop/store/Orders.h"

using namespace Tessaly::Network::API::Protocol;

CHECK_STEP(CheckSaleBag) { return CommonSaleModel::Instance().TryOpenDialog(); }

GOODS(SaleBundle) {
    CommonSaleModel::Instance().AddBuyCount(order.OfferId);
    Orders::Instance().Give(order);
    return true;
}

void CommonSaleModel::Ask() { AskForSales<CGetResBundles, SGetResBundles>(*this); }

StorageCookSale& CommonSaleModel::StateOf(const std::string& activityBundleId) const { return PlayerSave().SaleData.GetOrAdd(activityBundleId); }

bool CommonSaleModel::Read(const SaleBundle& bundle, std::vector<SaleConfig>& offered) {
    auto text = JsonDocument::Parse(bundle.config);
    ReadContext context;
    SaleConfig sale;
    if (!text || !ReadRecord(sale, text->Root()["config"], context)) return false;
    AddWords(text->Root()["i18n"]);
    offered.push_back(std::move(sale));
    return true;
}

bool CommonSaleModel::TryOpenDialog() {
    for (const Sale& sale : Sales()) {
        if (!CheckIfCanOpen(*sale, true)) continue;
        PopShown(*sale);
        return SaleController::Open({sale}, MonetizationIAPEventPlacement::PlacementSale, [this](const SaleConfig& each) { return IsSaleAvailable(each); });
    }
    return false;
}
