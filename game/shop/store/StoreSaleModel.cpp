#include "game/shop/store/StoreSaleModel.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/core/RandomUtils.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/economy/Presents.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityModel.h"
#include "game/schedule/SeasonRequest.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/OpsEvent.h"
#include "game/services/ZIRA.h"
#include "game/shop/StarterPackModel.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreSaleNoticeController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/world/ClientMgr.h"
#include "platform/Purchases.h"
#include "proto/shop.pb.h"

using namespace Tessaly::Network::API::Protocol;

COLUMNS(StoreSaleBuyGetSpinSpinConfig, Id, Type, Value, Weight, Position)

CHECK_STEP(CheckStoreGemDiscountGetCoupon) { return StoreSaleModel::Instance().TryOpenStoreGemDiscountGetCouponDialog(); }
CHECK_STEP(CheckGemDiscountNotice) { return StoreSaleModel::Instance().TryOpenNoticeDialog(); }

static constexpr const char* newChef = "newchef";

static bool Deliver(const Order& order) {
    Orders::Instance().Give(order);
    StoreSaleModel::Instance().AddBuyCount(order);
    return true;
}
GOODS(Diamonds) { return Deliver(order); }
GOODS(SaleDiamonds) { return Deliver(order); }

void StoreSaleModel::Created() {
    Keep(EventDispatcher::Listen([this](const RefreshPurchaseStoreEvent&) { SetRedPoint(); }));
    Init();
}

// The new tables may lack goods that were on sale.
void StoreSaleModel::Init() {
    activityDataFetchedTime.clear();
    SetSales({});
}

// ---- Sales from the server

// A sale that was ended early is like one whose time is over: the player keeps what they have earned in it.
static int64_t EndOf(const ShopSaleConfig& sent) { return sent.manual_end() ? 0 : TimeFromServer(sent.end_time()); }

// Until one of these changes, a sale keeps its terms.
static bool IsUnchanged(const StoreSaleConfigModel& sale, const ShopSaleConfig& sent) {
    return sale.StoreSaleInsId == sent.shop_sale_ins_id() && sale.StartTime == TimeFromServer(sent.start_time()) && sale.EndTime == EndOf(sent);
}

static StoreSaleModel::Sale Ended(StoreSaleConfigModel sale) {
    sale.EndTime = 0;
    return std::make_shared<StoreSaleConfigModel>(std::move(sale));
}

void StoreSaleModel::RequestActivityInfosFromServer() {
    if (CommonUtils::IsLocalConfigValid(activityDataFetchedTime, GameConfigManager::Instance().GlobalConfig.ServerActivityDataFetchCD))
        return;
    APIManager::Instance().Send(
        *this, SeasonRequest<CGetShopConfig>(),
        [this](const SGetShopConfig& reply) {
            std::vector<Sale> sales;                 // also those that the server no longer names: they run on
            std::ranges::copy_if(saleConfigs, std::back_inserter(sales), [](const Sale& each) { return !each->IsForNewChefs(); });
            for (const ShopSaleConfig& sent : reply.shop_sale_configs()) {
                auto known = std::ranges::find_if(
                    sales, [&sent](const Sale& each) { return each->ShopItemId == static_cast<int>(sent.shop_item_id()); });
                if (known != sales.end() && IsUnchanged(**known, sent)) continue;
                std::string fault;
                Sale sale = Read(sent, fault);
                if (!sale) Log::Warning("The sale {} cannot be used: {}", sent.shop_sale_ins_id(), fault);
                if (known != sales.end()) *known = sale ? sale : Ended(**known);
                else if (sale) sales.push_back(sale);
            }
            activityDataFetchedTime = std::to_string(Utils::TotalSeconds());
            SetSales(std::move(sales));
            BookPrizesOfGoneSales();
            Changed();
        },
        [](ErrorCode code, const std::string& text, const SGetShopConfig*) { Log::Info("No gem sales: {} {}", ToString(code), text); });
}

void StoreSaleModel::SetSales(std::vector<Sale> announced) {
    saleConfigs = std::move(announced);
    const std::vector<NewRovaConfig>& packs = GameConfigManager::Instance().NewRovaConfigs;
    for (const NewRovaConfig& row : packs) {
        if (!GameConfigManager::Instance().ShopConfigsDic.Find(row.ShopItemId)) continue;
        bool draws = packs.front().LowLimit != packs.front().UpLimit;   // the first row decides for all
        bool drawn = draws && 0 <= row.LowLimit && row.LowLimit < row.UpLimit && row.UpLimit <= 100'000;
        saleConfigs.push_back(std::make_shared<StoreSaleConfigModel>(StoreSaleConfigModel{.ShopItemId = row.ShopItemId,
                                                                                          .StoreSaleType = StoreSaleGemType::HandselMultiples,
                                                                                          .StoreSaleData1 = drawn ? 0 : 1,
                                                                                          .LowLimit = drawn ? row.LowLimit : 0,
                                                                                          .UpLimit = drawn ? row.UpLimit : 0,
                                                                                          .StoreSaleInsId = newChef,
                                                                                          .EndTime = StoreSaleConfigModel::Never}));
    }
}

// Null if the wheel is valid.
static const char* FaultOf(const std::vector<StoreSaleBuyGetSpinSpinConfig>& wheel) {
    if (wheel.size() > 20) return "its wheel has more than 20 prizes";
    int weight = 0;
    for (const StoreSaleBuyGetSpinSpinConfig& field : wheel) {
        if (field.Id < 1 || !GameConfigManager::Instance().GetReward(field.Type) || field.Value < 1 || field.Weight < 0 || field.Weight > 1'000'000)
            return "its wheel has an invalid prize";
        weight += field.Weight;
    }
    return weight < 1 ? "its wheel has no prize with a Weight" : nullptr;
}

// Checks everything that is used later, so that no other code has to.
StoreSaleModel::Sale StoreSaleModel::Read(const ShopSaleConfig& sent, std::string& fault) {
    static const std::unordered_map<std::string, StoreSaleGemType> types = {{"HANDSEL_MULTIPLES", StoreSaleGemType::HandselMultiples},
                                                                            {"SECOND_DISCOUNT", StoreSaleGemType::SecondDiscount},
                                                                            {"BUY_GET_FREE", StoreSaleGemType::BuyGetFree},
                                                                            {"BUY_GET_SPIN", StoreSaleGemType::BuyGetSpin}};
    const GameConfigManager& tables = GameConfigManager::Instance();
    auto sells = [&](int id, ShopProductType type) {
        const ShopConfig* row = tables.ShopConfigsDic.Get(id);
        return row && row->ProductType == type;
    };
    auto fails = [&](const char* why) {
        fault = why;
        return nullptr;
    };

    auto sale = std::make_shared<StoreSaleConfigModel>();
    auto type = types.find(sent.shop_sale_type());
    if (type == types.end()) return fails("its kind is unknown");
    sale->StoreSaleType = type->second;
    sale->ShopItemId = static_cast<int>(std::min<uint32_t>(sent.shop_item_id(), INT32_MAX));
    sale->StoreSaleData1 = sent.shop_sale_data1();
    sale->StoreSaleData2 = sent.shop_sale_data2();
    sale->StoreSaleData3 = sent.shop_sale_data3();
    sale->StoreSaleGemDisplayStyle = sent.display_style() == 1   ? StoreSaleGemDisplayStyle::Button
                                     : sent.display_style() == 2 ? StoreSaleGemDisplayStyle::RedPoint
                                                                 : StoreSaleGemDisplayStyle::None;
    sale->OpenType = sent.open_type();
    sale->OpenTypeParam = sent.open_param();
    sale->StoreSaleInsId = sent.shop_sale_ins_id();
    sale->StartTime = TimeFromServer(sent.start_time());
    sale->EndTime = EndOf(sent);

    bool multiplies = sale->StoreSaleType == StoreSaleGemType::HandselMultiples;
    if (!sells(sale->ShopItemId, ShopProductType::Diamonds)) return fails("its product is not a pack of gems");
    if (sale->StoreSaleData1 < 1 || sale->StoreSaleData1 > 100 || (!multiplies && (sale->StoreSaleData2 < 1 || sale->StoreSaleData2 > 100)))
        return fails("its shop_sale_data must be from 1 to 100");
    if (sale->StoreSaleType == StoreSaleGemType::SecondDiscount && !sells(sale->StoreSaleData3, ShopProductType::SaleDiamonds))
        return fails("its discounted product is not in the shop");
    if (sale->StoreSaleType != StoreSaleGemType::BuyGetSpin) return sale;

    auto config = JsonDocument::Parse(sent.config());
    ReadContext context;
    if (!config || !ColumnValue<std::vector<StoreSaleBuyGetSpinSpinConfig>>::Read(sale->SpinConfig, config->Root()["spin"], context))
        return fails("its wheel cannot be read");
    if (const char* why = FaultOf(sale->SpinConfig)) return fails(why);
    std::ranges::sort(sale->SpinConfig, {}, &StoreSaleBuyGetSpinSpinConfig::Id);
    return sale;
}

// ---- Who may use a sale, and when

// All packs for new chefs share one record, since each player can buy only one.
static StorageStoreSaleItem& BuyData(int pack, const std::string& sale) {
    return PlayerSave().StoreSaleData.GetOrAdd(sale == newChef ? 0 : pack).BuyInfo.GetOrAdd(sale);
}
static StorageStoreSaleItem& BuyData(const StoreSaleConfigModel& sale) { return BuyData(sale.ShopItemId, sale.StoreSaleInsId); }

// Older saves have only this flag, one per pack.
static bool HasBoughtFirstGems() {
    return std::ranges::any_of(PlayerSave().NewRovaBuyState, [](const auto& pack) { return pack.second; });
}

// Sales wait until the present for the first payment and the pack for new chefs are done. The present's conditions apply to them, too.
bool StoreSaleModel::IsOpenCommonCondition() const {
    const StarterPackModel& starter = StarterPackModel::Instance();
    const SpecialOfferConfig* pack = starter.GetFitConfig();
    auto waits = [this](const Sale& sale) { return sale->IsForNewChefs() && IsRunning(*sale) && BuyData(*sale).BuyCount == 0; };
    return pack && ActivityModel::CheckOpenType(pack->OpenType, pack->OpenTypeParam) && !starter.CheckIfCanOpen(false) &&
           std::ranges::none_of(saleConfigs, waits);
}

// Once a player has met the conditions, the sale stays open to them, even if that was before its start. Earned packs and turns outlast it.
bool StoreSaleModel::IsRunning(const StoreSaleConfigModel& sale) const {
    int64_t now = APIManager::Instance().GetServerTime();
    bool over = now >= sale.EndTime && !IsBuyGetFreeFree(sale) && !IsBuyGetSpinSpin(sale);
    // The pack for new chefs is meant to win the first payment, so it doesn't wait for the other offers.
    if (over || (sale.IsForNewChefs() ? HasBoughtFirstGems() : !IsOpenCommonCondition())) return false;
    StorageStoreSaleItem& player = BuyData(sale);
    if (!player.IsIgnoreOpenType) player.IsIgnoreOpenType = ActivityModel::CheckOpenType(sale.OpenType, sale.OpenTypeParam);
    return player.IsIgnoreOpenType && now > sale.StartTime;
}

// The bonus counts as used once the first pack is ordered, even while somebody else has to approve it. So does the cheaper pack.
bool StoreSaleModel::IsOrdered(const StoreSaleConfigModel& sale) const {
    bool cheaper = IsSecondDiscountDiscount(sale);
    if (!cheaper && sale.StoreSaleType != StoreSaleGemType::HandselMultiples) return false;
    return std::ranges::any_of(saleConfigs, [&](const Sale& each) {
        const ShopConfig* pack = GameConfigManager::Instance().ShopConfigsDic.Get(cheaper ? each->StoreSaleData3 : each->ShopItemId);
        return each->StoreSaleInsId == sale.StoreSaleInsId && pack && Purchases::Instance().IsPending(pack->Product_Id);
    });
}

StoreSaleModel::Sale StoreSaleModel::GetGemSaleConfig(int pack) const {
    for (const Sale& sale : saleConfigs) {
        bool cheaper = sale->StoreSaleType == StoreSaleGemType::SecondDiscount && sale->StoreSaleData3 == pack;
        if ((sale->ShopItemId != pack && !cheaper) || !IsRunning(*sale)) continue;
        const StorageStoreSaleItem& player = BuyData(*sale);
        bool multiplies = sale->StoreSaleType == StoreSaleGemType::HandselMultiples;
        int last = multiplies ? 1 : sale->StoreSaleData1;
        if (sale->StoreSaleType == StoreSaleGemType::BuyGetFree || sale->StoreSaleType == StoreSaleGemType::BuyGetSpin)
            last += sale->StoreSaleData2;
        if (player.BuyCount < last && (multiplies || player.IsClaimCard) && !IsOrdered(*sale)) return sale;
    }
    return nullptr;
}

bool StoreSaleModel::HasGemSaleLive() const {
    return std::ranges::any_of(saleConfigs, [this](const Sale& sale) { return GetGemSaleConfig(sale->ShopItemId) == sale; });
}

StoreSaleModel::Sale StoreSaleModel::GetDisplayItem() const {
    auto hasStyle = [](const Sale& sale) { return sale->StoreSaleGemDisplayStyle != StoreSaleGemDisplayStyle::None; };
    bool styled = std::ranges::any_of(saleConfigs, [&](const Sale& sale) { return hasStyle(sale) && IsRunning(*sale); });
    Sale best;
    for (const Sale& sale : saleConfigs)
        if ((hasStyle(sale) || !styled) && GetGemSaleConfig(sale->ShopItemId) == sale && (!best || sale->ShownEnd() < best->ShownEnd()))
            best = sale;
    return best;
}

int StoreSaleModel::BuyCount(const StoreSaleConfigModel& sale) const { return BuyData(sale).BuyCount; }

static bool HasGiftLeft(const StoreSaleConfigModel& sale) {
    int gifts = BuyData(sale).BuyCount - sale.FullPacks();
    return gifts >= 0 && gifts < sale.StoreSaleData2;
}

bool StoreSaleModel::IsSecondDiscountDiscount(const StoreSaleConfigModel& sale) const {
    return sale.StoreSaleType == StoreSaleGemType::SecondDiscount && BuyCount(sale) == sale.FullPacks();
}
bool StoreSaleModel::IsBuyGetFreeFree(const StoreSaleConfigModel& sale) const {
    return sale.StoreSaleType == StoreSaleGemType::BuyGetFree && HasGiftLeft(sale);
}
bool StoreSaleModel::IsBuyGetSpinSpin(const StoreSaleConfigModel& sale) const {
    return sale.StoreSaleType == StoreSaleGemType::BuyGetSpin && HasGiftLeft(sale);
}

// ---- Buying

Order StoreSaleModel::OrderOf(const ShopConfig& pack) const {
    Order order{.ShopItemId = pack.Id, .Rewards = {{DiamondReward, pack.Amount}}};
    Sale sale = GetGemSaleConfig(pack.Id);
    if (!sale) return order;
    order.OfferId = fmt::format("{}/{}", sale->ShopItemId, sale->StoreSaleInsId);
    if (sale->HasRandomBonus()) order.Bonus = Random::Instance().Below(sale->LowLimit, sale->UpLimit);
    order.Rewards[DiamondReward] += order.Bonus + pack.Amount * (sale->Times() - 1);
    order.FullPacks = sale->FullPacks();
    if (IsSecondDiscountDiscount(*sale)) order.ShopItemId = sale->StoreSaleData3;
    return order;
}

// A pack bought at full price never uses up a free or cheaper one: it may have been ordered earlier and delivered late.
void StoreSaleModel::AddBuyCount(const Order& order) {
    size_t slash = order.OfferId.find('/');
    if (slash == std::string::npos) return;
    int pack = CommonUtils::StringToInt(std::string_view(order.OfferId).substr(0, slash));
    std::string id = order.OfferId.substr(slash + 1);
    auto& bought = BuyData(pack, id).BuyCount;
    if (order.ShopItemId == pack && bought >= order.FullPacks) return;
    ++bought;
    if (id == newChef) PlayerSave().NewRovaBuyState.Set(pack, true);
    Changed();
}

bool StoreSaleModel::TakeFree(const ShopConfig& pack, const BIIAPExtra& extra) {
    Sale sale = GetGemSaleConfig(pack.Id);
    if (!sale || !IsBuyGetFreeFree(*sale)) return false;
    ++BuyData(*sale).BuyCount;
    Orders::Instance().GiveFree({.ShopItemId = pack.Id, .Extra = extra});
    Changed();
    return true;
}

const StoreSaleBuyGetSpinSpinConfig* StoreSaleModel::GetBuyGetSpinSpinReward(const StoreSaleConfigModel& sale) {
    Sale now = GetGemSaleConfig(sale.ShopItemId);    // the server may have replaced the sale while the wheel was open
    if (!now || now->StoreSaleInsId != sale.StoreSaleInsId || !IsBuyGetSpinSpin(sale)) return nullptr;
    StorageStoreSaleItem& player = BuyData(sale);
    const StoreSaleBuyGetSpinSpinConfig* drawn = FindRow(sale.SpinConfig, player.SpinRewardId.Get(), &StoreSaleBuyGetSpinSpinConfig::Id);
    if (!drawn) {
        std::vector<int> weights;
        for (const StoreSaleBuyGetSpinSpinConfig& field : sale.SpinConfig) weights.push_back(field.Weight);
        drawn = &sale.SpinConfig[static_cast<size_t>(Utils::RandomByWeight(weights))];
    }
    player.SpinRewardId = drawn->Id;
    player.SpinReward = drawn->Type;
    player.SpinRewardCount = drawn->Value;
    return drawn;
}

static bool BookPrize(int pack, StorageStoreSaleItem& player) {
    if (player.SpinRewardId == 0 || !GameConfigManager::Instance().GetReward(player.SpinReward)) return false;
    ItemChangeReasonArgs reason{ItemChangeReason::ShopSaleSpin, fmt::format("Spin_{}", pack), std::to_string(player.SpinRewardId)};
    player.SpinRewardId = 0;
    ++player.BuyCount;
    CommonUtils::AddReward(player.SpinReward, player.SpinRewardCount, reason);
    return true;
}

bool StoreSaleModel::AddSpinReward(const StoreSaleConfigModel& sale) {
    bool booked = BookPrize(sale.ShopItemId, BuyData(sale));
    if (booked) Changed();
    return booked;
}

// The player may have left the game while the wheel turned, and come back when its sale was gone.
void StoreSaleModel::BookPrizesOfGoneSales() {
    for (auto& [pack, bought] : PlayerSave().StoreSaleData)
        for (auto& [id, player] : bought->BuyInfo) {
            auto isThis = [&, pack = pack, &id = id](const Sale& sale) { return sale->ShopItemId == pack && sale->StoreSaleInsId == id; };
            if (std::ranges::none_of(saleConfigs, isThis) && BookPrize(pack, *player))
                Presents::Show(CommonUtils::RewardsOf({{player->SpinReward, player->SpinRewardCount}}));
        }
}

// ---- Notices

StoreSaleModel::Sale StoreSaleModel::GetCouponItem() const {
    auto waits = [this](const Sale& sale) {
        return sale->StoreSaleType != StoreSaleGemType::HandselMultiples && IsRunning(*sale) && !BuyData(*sale).IsClaimCard;
    };
    auto found = std::ranges::find_if(saleConfigs, waits);
    return found == saleConfigs.end() ? nullptr : *found;
}

void StoreSaleModel::SaveClaimCard(const StoreSaleConfigModel& sale) {
    BuyData(sale).IsClaimCard = true;
    Changed();
}

void StoreSaleModel::TakeCoupons() {
    while (Sale sale = GetCouponItem()) SaveClaimCard(*sale);
}

bool StoreSaleModel::TryOpenStoreGemDiscountGetCouponDialog() {
    Sale sale = GetCouponItem();
    return sale && StoreSaleNoticeController::Open(sale, true);
}

bool StoreSaleModel::TryOpenNoticeDialog() {
    using enum StoreSaleGemType;
    for (StoreSaleGemType type : {HandselMultiples, SecondDiscount, BuyGetFree, BuyGetSpin}) {
        auto runs = [this, type](const Sale& sale) {         // the pack for new chefs has a notice of its own
            return sale->StoreSaleType == type && !sale->IsForNewChefs() && GetGemSaleConfig(sale->ShopItemId) == sale;
        };
        auto sale = std::ranges::find_if(saleConfigs, runs);
        if (sale != saleConfigs.end() && noticesShown.insert(type).second) return StoreSaleNoticeController::Open(*sale, false);
    }
    return false;
}

StoreSaleModel::Sale StoreSaleModel::GetNewRovaItem() const {
    auto offer = std::ranges::find_if(saleConfigs, [this](const Sale& sale) {
        return sale->IsForNewChefs() && GetGemSaleConfig(sale->ShopItemId) == sale;
    });
    return offer == saleConfigs.end() ? nullptr : *offer;
}

bool StoreSaleModel::TryOpenNewRovaDialog() {
    Sale offer = GetNewRovaItem();
    auto& shown = PlayerSave().NewRovaPopWindowTime;
    if (!offer || GameDay::IsToday(shown)) return false;
    shown = GameDay::Now();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventNewRovaAutopop, std::to_string(ClientMgr::Instance().MaxLevel()), {}, {}, {}, true);
    return StoreSaleNoticeController::Open(offer, false);
}

void StoreSaleModel::SetRedPoint() const {
    Sale sale = GetDisplayItem();
    bool first = sale && sale->IsForNewChefs();
    RedPointCenter::Instance().Set("store", sale && !first && sale->StoreSaleGemDisplayStyle == StoreSaleGemDisplayStyle::RedPoint);
    RedPointCenter::Instance().Set("storeNewRova", first);
}

void StoreSaleModel::Changed() {
    SetRedPoint();
    EventDispatcher::Raise(StoreSaleUpdateEvent{});
    EventDispatcher::Raise(RefreshPurchaseStoreEvent{});
}

bool StoreSaleConfigModel::IsForNewChefs() const { return StoreSaleInsId == newChef; }

int StoreSaleConfigModel::Times() const { return StoreSaleType == StoreSaleGemType::HandselMultiples ? StoreSaleData1 + 1 : 1; }

int StoreSaleConfigModel::FullPacks() const {
    if (StoreSaleType == StoreSaleGemType::HandselMultiples) return INT32_MAX;
    return StoreSaleType == StoreSaleGemType::SecondDiscount ? StoreSaleData1 - 1 : StoreSaleData1;
}

int64_t StoreSaleConfigModel::ShownEnd() const { return APIManager::Instance().GetServerTime() < EndTime ? EndTime : Never; }

void StoreSaleConfigModel::Report(OpsEventAction action) const {
    static constexpr const char* kinds[] = {"Normal", "HandselMultiples", "SecondDiscount", "BuyGetFree", "BuyGetSpin"};
    OpsEvent event;
    event.eventId = StoreSaleInsId;
    event.eventType = OpsEventType::StoreSale;
    event.eventAction = action;
    event.data1 = "lobby";
    event.data2 = kinds[static_cast<size_t>(StoreSaleType)];
    ZIRA::Instance().SendEvent(event);
}

BIIAPExtra StoreSaleConfigModel::Extra(StoreSaleSource source) const {
    using enum MonetizationIAPEventPlacement;
    if (IsForNewChefs() && source == StoreSaleSource::Notice)
        return {.placement = PlacementNewRova, .data1 = HasRandomBonus() ? "" : std::to_string(ClientMgr::Instance().MaxLevel())};
    static constexpr MonetizationIAPEventPlacement places[][3] = {
        {PlacementShopSaleDoubleGemsIcon, PlacementShopSaleSaleDoubleGemsNotice, PlacementShopSaleSaleDoubleGemsNotice},
        {PlacementShopSaleBogoHalfIcon, PlacementShopSaleBogoHalfNotice, PlacementShopSaleBogoHalfCoupon},
        {PlacementShopSaleBuyTwoGetOneFreeGemsIcon, PlacementShopSaleBuyTwoGetOneFreeGemsNotice, PlacementShopSaleBuyTwoGetOneFreeGemsCoupon},
        {PlacementShopSaleSpinIcon, PlacementShopSaleSpinNotice, PlacementShopSaleSpinCoupon}};
    return {.placement = places[std::max(0, static_cast<int>(StoreSaleType) - 1)][static_cast<size_t>(source)], .data1 = StoreSaleInsId};
}

std::string StoreSaleConfigModel::Description() const {
    switch (StoreSaleType) {
        case StoreSaleGemType::HandselMultiples:
            if (HasRandomBonus()) return Text("UI_store_tips_NewChef", LowLimit, UpLimit);
            return Text(IsForNewChefs() ? "UI_store_tips_NewChefDouble" : "UI_store_tips_HandselMultiples", Times());
        case StoreSaleGemType::SecondDiscount:
            return Text("UI_store_tips_SecondDiscount", StoreSaleData1 - 1, StoreSaleData2);
        case StoreSaleGemType::BuyGetFree:
            return Text("UI_store_tips_BuyGetFree", StoreSaleData1, StoreSaleData2);
        case StoreSaleGemType::BuyGetSpin:
            return Text("UI_store_tips_BuyGetSpin", StoreSaleData1, StoreSaleData2);
        case StoreSaleGemType::Normal: break;
    }
    return {};
}

std::string StoreSaleConfigModel::BuyText() const { return Text("UI_store_bogo_buy_n_text", FullPacks()); }

std::string StoreSaleConfigModel::GetText() const {
    const char* gets = StoreSaleType == StoreSaleGemType::SecondDiscount ? "UI_store_bogo_get_cheaper"
                       : StoreSaleType == StoreSaleGemType::BuyGetSpin   ? "UI_store_bogo_get_spin"
                                                                         : "UI_store_bogo_get_n_text";
    return Text(gets, StoreSaleData2);
}
