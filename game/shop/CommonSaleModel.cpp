#include "game/shop/CommonSaleModel.h"

#include "engine/data/Preferences.h"
#include "game/config/GameConfigManager.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/save/StorageCook.h"
#include "game/shop/SaleController.h"
#include "game/shop/SaleRequest.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"

using namespace Tessaly::Network::API::Protocol;

CHECK_STEP(CheckSaleBag) {
    if (!CommonSaleModel::Instance().TryOpenDialog()) return false;
    return CheckAnswer::More();
}

GOODS(SaleBundle) { return CommonSaleModel::Instance().Deliver(order); }

// ---- Sales from the server. They are stored, so that after a restart without a network they stay available for a while.

static constexpr const char *salesKey = "SALE_SERVER_DATA_V2", *storedAtKey = "SALE_EXPIRE_TIME_V2";

static void StoreSales(const std::vector<SaleBundle>& bundles) {
    std::string text = R"({"BundleActivities":)";
    ColumnValue<std::vector<SaleBundle>>::Write(bundles, text);
    Preferences::Instance().SetText(salesKey, text + "}");
    Preferences::Instance().SetText(storedAtKey, std::to_string(Utils::TotalSeconds()));
}

void CommonSaleModel::RequestSales() { AskForSales<CGetResBundles, SGetResBundles>(*this, &StoreSales); }

void CommonSaleModel::RequestActivityInfosFromServer() {
    if (!std::exchange(restored, true)) RestoreSales();
    SaleModel::RequestActivityInfosFromServer();
}

void CommonSaleModel::RestoreSales() {
    std::string since = Preferences::Instance().GetText(storedAtKey);
    if (!CommonUtils::IsLocalConfigValid(since, GameConfigManager::Instance().GlobalConfig.ServerActivityDataFetchCD)) return;
    auto text = JsonDocument::Parse(Preferences::Instance().GetText(salesKey));
    std::vector<SaleBundle> bundles;
    ReadContext context;
    if (text && ColumnValue<std::vector<SaleBundle>>::Read(bundles, text->Root()["BundleActivities"], context))
        SetSales(bundles, ParseNumber<int64_t>(since).value_or(0));
}

// ---- Offers

StorageCookSale& CommonSaleModel::StateOf(const std::string& activityBundleId) const {
    return PlayerSave().SaleData.GetOrAdd(activityBundleId);
}

bool CommonSaleModel::Read(const SaleBundle& bundle, std::vector<SaleConfig>& offered) {
    auto text = JsonDocument::Parse(bundle.config);
    ReadContext context;
    SaleConfig sale;
    if (!text || !ReadRecord(sale, text->Root()["config"], context)) return false;
    AddTexts(text->Root()["i18n"]);
    offered.push_back(std::move(sale));
    return true;
}

std::vector<CommonSaleModel::Sale> CommonSaleModel::Offered() const {
    std::vector<Sale> offered;
    std::ranges::copy_if(Sales(), std::back_inserter(offered), [this](const Sale& sale) { return CheckIfCanOpen(*sale, false); });
    return offered;
}

bool CommonSaleModel::OpenSaleUI(const Sale& sale) const {
    if (!sale) return false;
    BIIAPExtra extra{.placement = MonetizationIAPEventPlacement::PlacementSale,
                     .data1 = StoreUIModel::Instance().GetPrice(sale->ShopItemId),
                     .data2 = sale->ActivityBundleId};
    return SaleController::Open({sale}, extra, [this](const SaleConfig& each) { return IsOnSale(each); });
}

bool CommonSaleModel::TryOpenDialog() {
    auto due = std::ranges::find_if(Sales(), [this](const Sale& sale) { return CheckIfCanOpen(*sale, true); });
    if (due == Sales().end()) return false;
    Sale sale = *due;
    MarkShown(*sale);
    return OpenSaleUI(sale);
}
