#include "game/shop/SpecialOfferSaleModel.h"

#include "game/save/StorageCook.h"
#include "game/shop/PayerGroup.h"
#include "game/shop/SaleController.h"
#include "game/shop/SaleRequest.h"
#include "game/shop/StarterPackModel.h"
#include "game/shop/store/Orders.h"

using namespace Tessaly::Network::API::Protocol;

namespace {

struct SaleListConfig {   // a link in a chain of offers: NextSaleId follows when it is sold out
    int Id = 0, MaxBuyCount = 0, NextSaleId = 0;
    std::vector<int> SaleConfigId;   // one, or two side by side
};

struct SaleUserGroupConfig : PayerGroup {   // with the ids of the lists that start its chains
    int DoubleSaleListId = 0, SingleSaleListId = 0;
    ColumnList Columns() const;
};
COLUMNS(SaleUserGroupConfig, Id, PaymentAmountMin, PaymentAmountMax, LastPaymentTimeMin, LastPaymentTimeMax, AvgPaymentMin, AvgPaymentMax,
        DoubleSaleListId, SingleSaleListId)

struct ServerSaleItemPicConfig {
    int ItemId = 0;   // the reward
    std::string RewardItemPic;
    ColumnList Columns() const;
};
COLUMNS(ServerSaleItemPicConfig, ItemId, RewardItemPic)

struct ServerSaleUIConfig {
    int ItemCount = 0;   // 2: offers stand side by side
    std::string Name, ShowUI, MainUIButton;
    std::string Atlas;   // with the pictures in Icons
    std::vector<ServerSaleItemPicConfig> Icons;
    ColumnList Columns() const;
};
COLUMNS(ServerSaleUIConfig, ItemCount, Name, ShowUI, MainUIButton, Atlas, Icons)

template <class Row>
const Row* Find(const std::vector<Row>& rows, int id) { return FindRow(rows, id, &Row::Id); }

const SaleUserGroupConfig* GroupOf(const std::vector<SaleUserGroupConfig>& groups, const std::string& bundle) {
    auto& known = PlayerSave().SpecialOfferSaleDataGroupUser;
    const SaleUserGroupConfig* group = GroupOfPlayer(groups, known.Get(bundle, -1));
    if (group) known.Set(bundle, group->Id);
    return group;
}

}   // namespace

GOODS(SpecialOffer) { return SpecialOfferSaleModel::Instance().Deliver(order); }

void SpecialOfferSaleModel::RequestSales() { AskForSales<CGetNewResBundles, SGetNewResBundles>(*this); }

StorageCookSale& SpecialOfferSaleModel::StateOf(const std::string& activityBundleId) const {
    return PlayerSave().SpecialOfferSaleData.GetOrAdd(activityBundleId);
}

// `SaleConfigId` is a number in the list of single offers, and an array of two in the list of double ones.
static bool ReadLists(std::vector<SaleListConfig>& lists, Json rows) {
    for (Json row : rows) {
        SaleListConfig list;
        ReadContext context;
        Json offers = row["SaleConfigId"];
        if (offers.IsNumber())
            list.SaleConfigId = {static_cast<int>(offers.Int())};
        else if (!ColumnValue<std::vector<int>>::Read(list.SaleConfigId, offers, context))
            return false;
        list.Id = static_cast<int>(row["Id"].Int());
        list.MaxBuyCount = static_cast<int>(row["MaxBuyCount"].Int());
        list.NextSaleId = static_cast<int>(row["NextSaleId"].Int());
        lists.push_back(std::move(list));
    }
    return true;
}

// A bundle may have several pictures of gems: the offer with the fewest has the first one, the others have the last.
static std::map<int, std::string> PicturesOf(const ServerSaleUIConfig& look, bool fewestGems) {
    std::map<int, std::string> pictures;
    for (const ServerSaleItemPicConfig& icon : look.Icons) {
        std::string& picture = pictures[icon.ItemId];
        if (picture.empty() || (!fewestGems && RewardsConfig::IsType(icon.ItemId, RewardType::Diamond))) picture = look.Atlas + ":" + icon.RewardItemPic;
    }
    return pictures;
}

bool SpecialOfferSaleModel::Read(const SaleBundle& bundle, std::vector<SaleConfig>& offered) {
    auto text = JsonDocument::Parse(bundle.config);
    if (!text) return false;
    AddTexts(text->Root()["i18n"]);
    Json config = text->Root()["config"];
    std::vector<SaleConfig> rows;
    std::vector<SaleListConfig> lists;
    std::vector<SaleUserGroupConfig> groups;
    ServerSaleUIConfig look;
    ReadContext context;
    if (!ReadRecord(look, text->Root()["uiconfig"], context) ||
        !ColumnValue<std::vector<SaleConfig>>::Read(rows, config["config"], context))
        return false;
    bool pairs = look.ItemCount == 2;
    if (!ReadLists(lists, config[pairs ? "doublesalelist" : "singlesalelist"])) return false;
    if (Json sent = config["usergroup"]; sent.IsList() && !ColumnValue<std::vector<SaleUserGroupConfig>>::Read(groups, sent, context))
        return false;

    const SaleUserGroupConfig* group = GroupOf(groups, bundle.id);
    std::set<int> followed;   // a chain may lead back to its start
    for (const SaleListConfig* list = group ? Find(lists, pairs ? group->DoubleSaleListId : group->SingleSaleListId) : nullptr;
         list && followed.insert(list->Id).second; list = Find(lists, list->NextSaleId))
        for (int id : list->SaleConfigId)
            if (const SaleConfig* row = Find(rows, id)) offered.emplace_back(*row).MaxBuyCount = list->MaxBuyCount;
    if (offered.empty()) offered = rows;
    // Both go on if the server names the bundle again, such as for other days. Offers of different days never share a window.
    int number = 0, firstWindow = 0;
    for (const Sale& earlier : Sales())
        if (earlier->ServerActivityBundleId == bundle.id) {
            number = CommonUtils::StringToInt(earlier->ActivityBundleId.substr(bundle.id.size() + 1)) + 1;
            firstWindow = earlier->Window + 1;
        }
    auto gems = [](const SaleConfig& offer) { return SaleModel::OrderOf(offer).Rewards.Get(DiamondReward); };
    std::set<int> amounts;
    for (const SaleConfig& offer : offered) amounts.insert(gems(offer));
    for (int place = 0; SaleConfig& offer : offered) {
        offer.ActivityBundleId = fmt::format("{}_{}", bundle.id, number++);
        offer.Window = firstWindow + (pairs ? place / 2 : place);
        ++place;
        offer.Title = look.Name;
        offer.ShowUI = look.ShowUI;
        offer.MainUIButton = look.MainUIButton;
        offer.Pictures = PicturesOf(look, amounts.size() > 1 && gems(offer) == *amounts.begin());
    }
    return true;
}

// The first offer that can be bought, together with the one beside it if there are two. None until the starter pack is claimed.
std::vector<SaleModel::Sale> SpecialOfferSaleModel::Offered() const {
    if (StarterPackModel::Instance().CheckIfCanOpen(false)) return {};
    auto first = std::ranges::find_if(Sales(), [this](const Sale& sale) { return CheckIfCanOpen(*sale, false); });
    std::vector<Sale> shown;
    if (first == Sales().end()) return shown;
    for (const Sale& sale : Sales())
        if (sale->ServerActivityBundleId == (*first)->ServerActivityBundleId && sale->Window == (*first)->Window) shown.push_back(sale);
    return shown;
}

bool SpecialOfferSaleModel::OpenSaleSpecialOfferUI() {
    std::vector<Sale> shown = Offered();
    if (shown.empty()) return false;
    BIIAPExtra extra{.placement = MonetizationIAPEventPlacement::PlacementSaleSegmentation, .data1 = shown.front()->ActivityBundleId};
    return SaleController::Open(shown, extra, [this](const SaleConfig& sale) { return IsOnSale(sale); });
}
