#include "game/shop/store/Orders.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Preferences.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/Capped.h"
#include "game/core/EventManager.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/core/SecretUtils.h"
#include "game/economy/Arriving.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/Presents.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/net/ProfileSync.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/SDK.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "platform/Purchases.h"

COLUMNS(Order, ShopItemId, OfferId, Rewards, Bonus, FullPacks, Extra, ProductType, Price)

struct GoodsRule {
    Orders::Goods::HandOver handOver;
    bool ofSeason;
};
static std::map<ShopProductType, GoodsRule>& GoodsRules() {
    static auto* all = new std::map<ShopProductType, GoodsRule>;
    return *all;
}

Orders::Goods::Goods(ShopProductType type, HandOver handOver, bool ofSeason) {
    if (GoodsRules().emplace(type, GoodsRule{handOver, ofSeason}).second) return;
    fmt::print(stderr, "Two rules are registered for goods of type {}\n", static_cast<int>(type));
    std::abort();
}

static void OpenNotice(const char* words, const char* sound = nullptr) {
    NoticeController::Open(Orders::Instance(), {.DescString = Text(words), .HasCloseButton = false, .Sound = sound});
}

// ---- Selling

static bool AreGems(const ShopConfig& row) {
    return row.ProductType == ShopProductType::Diamonds || row.ProductType == ShopProductType::SaleDiamonds;
}

static RewardList ContentsOf(const ShopConfig& row) {
    const GameConfigManager& tables = GameConfigManager::Instance();
    if (AreGems(row)) return {{DiamondReward, row.Amount}};
    if (row.ProductType == ShopProductType::UnlimitedEnergy) return {{EndlessEnergyReward, tables.GlobalConfig.InfinityEnergyDuration}};
    const BundleConfig* bag =
        row.ProductType == ShopProductType::GiftBag ? FindRow(tables.BundleConfigs, row.Id, &BundleConfig::ShopItemId) : nullptr;
    return bag ? CommonUtils::SumOfRewards(bag->BundleItemList, bag->BundleItemCountList) : RewardList();
}

// Whether the tables know everything in the order: it may have been sold with newer ones.
static bool IsKnown(const Order& order) {
    auto known = [](const auto& reward) { return GameConfigManager::Instance().GetReward(reward.first) != nullptr; };
    return std::ranges::all_of(order.Rewards, known) && (!order.Rewards.Empty() || GoodsRules().contains(order.ProductType));
}

bool Orders::Complete(Order& order) {
    const ShopConfig* row = GameConfigManager::Instance().GetShopConfig(order.ShopItemId);
    if (!row) return false;
    order.ProductType = row->ProductType;
    order.Price = row->Price;
    order.Extra.productId = row->Product_Id;
    if (order.Rewards.Empty()) order.Rewards = ContentsOf(*row);
    return IsKnown(order);
}

bool Orders::IsPending(ShopProductType type) const {
    Purchases& shop = Purchases::Instance();
    const std::vector<PaidOrder> paid = shop.Orders();
    return std::ranges::any_of(GameConfigManager::Instance().ShopConfigs, [&](const ShopConfig& row) {
        auto waits = [&](const PaidOrder& order) { return order.Product == row.Product_Id && !PlayerSave().PaidOrders.Get(order.Transaction); };
        return row.ProductType == type && (shop.IsPending(row.Product_Id) || std::ranges::any_of(paid, waits));
    });
}

// Goods that are sold once, or a limited number of times: while one order waits for somebody's approval, a second one is refused.
static bool IsLimited(ShopProductType type) {
    using enum ShopProductType;
    constexpr ShopProductType limited[] = {SaleBundle, PiggyBank, SpecialOffer, BoostOffer, Fund, DailyPack, Discount};
    return std::ranges::count(limited, type) > 0;
}

void Orders::Buy(Order order, std::function<void(bool)> done) {
    auto refuse = [&](const char* why) {
        if (why) OpenNotice(why);
        if (done) MainLoop::Instance().Post([done] { done(false); });
    };
    if (buying) return refuse(nullptr);   // a second tap
    if (!APIManager::Instance().HasNetwork()) return refuse("UI_store_common_offlineerr_text");
    if (!Complete(order)) return refuse("UI_store_not_now");
    const ShopConfig& row = *GameConfigManager::Instance().GetShopConfig(order.ShopItemId);
    bool once = row.PurchaseType == 1;
    if (once ? IsPending(row.ProductType) : IsLimited(row.ProductType) && Purchases::Instance().IsPending(row.Product_Id))
        return refuse("UI_store_order_waits");
    buying = true;
    StoreItem item{row.Product_Id, Text(row.Name), StoreUIModel::Instance().GetPrice(row.Id), once};
    std::string note;
    WriteRecord(order, note);
    Purchases::Instance().Buy(item, note, [this, done](PurchaseAnswer answer, const std::string& transaction) {
        OnAnswer(answer, transaction, done);
    });
}

void Orders::OnAnswer(PurchaseAnswer answer, const std::string& transaction, const std::function<void(bool)>& done) {
    buying = false;
    DeliverAll();
    bool delivered = PlayerSave().PaidOrders.Get(transaction);
    if (answer == PurchaseAnswer::Waiting) EventDispatcher::Raise(RefreshPurchaseStoreEvent{});
    if (answer == PurchaseAnswer::Failed) OpenNotice("UI_store_order_failed");
    else if (answer != PurchaseAnswer::Cancelled && !delivered) OpenNotice("UI_store_order_waits");
    if (done) done(delivered);
}

// ---- Delivering

// If the save is about to be replaced by another one, goods booked now would be lost. While a notice says that the game starts again with
// another save, their window would close unseen; such notices lock the back key.
static bool IsSaveSettled() {
    return SceneFsm::Instance().ClientInited && !UIManager::Instance().IsChangingScene() && !ProfileSync::Instance().InConflict() &&
           !NoticeController::IsLockSystemBack(true);
}

// If the player keeps the local save in a conflict, the server hasn't seen the goods in it yet.
void Orders::Created() {
    Keep(EventManager::Instance().Listen([this](const ProfileResolvedEvent&) { booked.clear(); }));
    Keep(EventManager::Instance().Listen([this](const ProfileReplacedEvent&) { toShow.clear(); }));
}

void Orders::Step() {
    double now = Clock::Instance().RealTime();
    if (now < nextCheck) return;
    nextCheck = now + 1;
    DeliverAll();
}

void Orders::DeliverAll() {
    if (!IsSaveSettled()) return;
    for (const PaidOrder& paid : Purchases::Instance().Orders()) Deliver(paid);
    DeliverGuestOrders();
}

static int CentsOf(float price) { return static_cast<int>(std::ceil(price * 100.0f)); }

static void CountPayment(const Order& order) {
    auto& player = StorageManager::Instance().GetStorage<StorageCommon>();
    ++player.RevenueCount;
    player.RevenueUSDCents += static_cast<uint64_t>(CentsOf(order.Price));
    player.LastRevenueTime = static_cast<uint64_t>(GameDay::Now());
    AdjustPlugin* adjust = SDK::Instance().adjustPlugin;
    if (!adjust) return;
    JsonWriter info;
    info.Object().Key("price").Value(order.Price).Key("currency").Value("USD").Key("transactionId").Value(order.Extra.transactionId);
    adjust->TrackEvent("purchase", info.Key("isTest").Value(true).End().Text());   // while payments are simulated
}

// Remembers about 100 orders, since the platform may report an order again after it was told to forget it. Those that it still reports
// stay, however old they are: an order may have waited for its goods.
static void ForgetOldest(SavedMap<std::string, bool, Save::Now>& orders) {
    if (orders.Size() <= 100) return;
    const std::vector<PaidOrder> reported = Purchases::Instance().Orders();
    auto oldest = std::ranges::find_if(orders, [&](const auto& entry) {
        return entry.second && std::ranges::count(reported, entry.first, &PaidOrder::Transaction) == 0;
    });
    if (oldest != orders.end()) orders.Remove(std::string(oldest->first));
}

// Some platforms lose the note or change it. Then the player gets what the product contains now.
std::optional<Order> Orders::ReadNote(const PaidOrder& paid) {
    Order order;
    ReadContext context;
    auto note = JsonDocument::Parse(paid.Note);
    if (!note || !ReadRecord(order, note->Root(), context) || order.Extra.productId != paid.Product) {
        const ShopConfig* row = FindRow(GameConfigManager::Instance().ShopConfigs, paid.Product, &ShopConfig::Product_Id);
        if (!row) return {};
        order = AreGems(*row) ? StoreSaleModel::Instance().OrderOf(*row) : Order();
        order.ShopItemId = row->Id;                  // OrderOf may have chosen the cheaper product, which is for the next purchase
        if (!Complete(order)) return {};
    }
    order.Extra.transactionId = paid.Transaction;
    return order;
}

bool Orders::HandOverOnce(const Order& order, bool isPaid) {
    const std::string& transaction = order.Extra.transactionId;
    auto& orders = PlayerSave().PaidOrders;
    if (orders.Get(transaction)) return true;
    // The payment counts from now on, even while the goods wait.
    bool waited = orders.Contains(transaction);
    if (!waited && isPaid) CountPayment(order);
    StorageManager& saves = StorageManager::Instance();
    uint64_t before = saves.LocalVersion;
    bool wasDue = saves.SyncForce;
    orders.Set(transaction, true);   // set first, so that a rule that throws isn't run again each second
    if (!HandOver(order)) {
        orders.Set(transaction, false);
        // This may be tried each second for weeks. If nothing but the flag was set and taken back, nothing needs to be written.
        constexpr uint64_t flagChanges = 2;
        if (!waited || saves.LocalVersion != before + flagChanges) return false;
        saves.LocalVersion = before;
        saves.SyncForce = wasDue;
        return false;
    }
    NoticeController::TakeBack(Text("UI_store_order_waits"));
    ForgetOldest(orders);
    saves.SyncForceRemote = true;    // goods that were paid for shouldn't exist on this device alone
    saves.SaveToLocal();
    booked[transaction] = saves.LocalVersion;
    return true;
}

// A guest, who has no linked account, may sign in to one that has another game. If they go on with that, nobody can return to the guest's
// game, so what was paid for there is delivered to the account's. The platform has forgotten those orders by then: this device remembers
// them until the player has an account.
struct GuestOrder {
    Order Goods;
    bool Paid = true;
    uint64_t Player = 0;                             // the guest in whose save the goods are; 0 before the first login
    ColumnList Columns() const;
};
COLUMNS(GuestOrder, Goods, Paid, Player)

static const std::string guestOrdersKey = "GuestOrders";   // preference

// An e-mail address is no account: players leave one when they write to support.
static bool IsGuest() {
    const AccountManager& account = AccountManager::Instance();
    return !account.HasBindFacebook() && !account.HasBindApple();
}

static std::vector<GuestOrder> ReadGuestOrders() {
    std::vector<GuestOrder> orders;
    ReadContext context;
    if (auto stored = JsonDocument::Parse(Utils::ReadFromLocal(guestOrdersKey)))
        ColumnValue<std::vector<GuestOrder>>::Read(orders, stored->Root(), context);
    return orders;
}

static bool WriteGuestOrders(const std::vector<GuestOrder>& orders) {
    std::string text;
    ColumnValue<std::vector<GuestOrder>>::Write(orders, text);
    return Utils::SaveToLocal(guestOrdersKey, text);
}

static bool RememberGuestOrder(const Order& order, bool isPaid) {
    constexpr size_t most = 50;                      // fewer than PaidOrders keeps, or the first would be delivered again and again
    std::vector<GuestOrder> orders = ReadGuestOrders();
    auto isThis = [&](const GuestOrder& each) { return each.Goods.Extra.transactionId == order.Extra.transactionId; };
    if (std::ranges::any_of(orders, isThis)) return true;
    if (orders.size() == most) orders.erase(orders.begin());
    orders.push_back({order, isPaid, CurrentPlayerId()});
    return WriteGuestOrders(orders);
}

// Until the server has the save with the goods, another one may replace it; then they are delivered to that one.
bool Orders::IsUploaded(const std::string& transaction) {
    uint64_t version = booked.try_emplace(transaction, StorageManager::Instance().LocalVersion).first->second;
    return CurrentPlayerId() == 0 || ProfileSync::Instance().RemoteVersionACK() >= version;
}

// Safe wherever the program is killed: the goods and the note that they were delivered reach the disk together, and only then is the
// platform told to forget the order.
void Orders::Deliver(const PaidOrder& paid) {
    std::optional<Order> order = ReadNote(paid);
    if (!order && unreadable.insert(paid.Transaction).second) Log::Error("Order {} of {} cannot be delivered", paid.Transaction, paid.Product);
    if (!order || !HandOverOnce(*order, paid.Paid)) return;
    // At once: an order without its note is read anew each time, and then holds only what the product contains after this purchase.
    if (IsGuest() && !RememberGuestOrder(*order, paid.Paid)) return;
    if (IsUploaded(paid.Transaction) && Preferences::Instance().Flush()) Purchases::Instance().Finish(paid.Transaction);
}

void Orders::DeliverGuestOrders() {
    const bool isGuest = IsGuest();
    const uint64_t player = CurrentPlayerId();
    std::vector<GuestOrder> orders = ReadGuestOrders(), kept;
    bool changed = false;
    for (GuestOrder& each : orders) {
        if (each.Player != player) {
            if (!HandOverOnce(each.Goods, each.Paid) || !IsUploaded(each.Goods.Extra.transactionId)) {
                kept.push_back(each);
                continue;
            }
            each.Player = player;
            changed = true;
        }
        if (isGuest) kept.push_back(each);
    }
    if (changed || kept.size() != orders.size()) WriteGuestOrders(kept);
}

bool Orders::HandOver(const Order& order) {
    if (!IsKnown(order)) return false;               // wait for tables that know the goods
    reported = false;
    auto rule = GoodsRules().find(order.ProductType);
    if (rule == GoodsRules().end()) {
        Give(order);
    } else {
        if (rule->second.ofSeason && !ActivityModel::Instance().HasList()) return false;   // not known yet whether its season is running
        if (!rule->second.handOver(order)) return false;
    }
    if (!reported) ReportSuccess(order, DiamondReward, 0);   // the goods can't be counted

    StorageCook& save = PlayerSave();
    if (order.ProductType == ShopProductType::Diamonds || order.ProductType == ShopProductType::GiftBag)
        save.RechargedValues.Add(order.Price);
    save.LastRevenueUSDCent = CentsOf(order.Price);
    if (save.FirstRevenueTime == 0) save.FirstRevenueTime = GameDay::Now();
    save.OpenStoreTimesWithoutPayment = 0;
    auto& preferences = Preferences::Instance();
    preferences.SetInt("RFMWeight", preferences.GetInt("RFMWeight") + 2);
    StoreUIModel& store = StoreUIModel::Instance();
    store.FirstTimeBuySomething = store.FirstTimeOpenStore;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRfmTypePay, std::to_string(store.GetClientType()),
                                   store.GetPlayerPurchaseTypeName());
    EventDispatcher::Raise(RefreshPurchaseStoreEvent{});
    return true;
}

void Orders::GiveFree(Order order) {
    order.Extra.transactionId = "0";
    if (Complete(order)) HandOver(order);
}

// ---- Booking and telling

// The reason as analytics expects it.
static ItemChangeReasonArgs ReasonOf(const Order& order, int reward) {
    switch (order.ProductType) {
        case ShopProductType::GiftBag:               // only its gems name the bag
            return {ItemChangeReason::Iap, reward == DiamondReward ? order.Extra.productId : "", order.Extra.transactionId};
        case ShopProductType::DailyPack: return {ItemChangeReason::ItemChangeLimitedPurchase, std::to_string(order.ShopItemId)};
        case ShopProductType::Discount: return {ItemChangeReason::ItemChangeLimitDiscounts, std::to_string(order.ShopItemId)};
        case ShopProductType::UnlimitedEnergy: return {ItemChangeReason::BuyBoost};
        case ShopProductType::PiggyBank: {           // OfferId is "<season>/<bank>"
            size_t slash = order.OfferId.rfind('/');
            return {ItemChangeReason::Iap, order.Extra.productId, order.OfferId.substr(slash + 1), order.OfferId.substr(0, slash)};
        }
        default: return {ItemChangeReason::Iap, order.Extra.productId, order.Extra.transactionId};
    }
}

// In reports of purchases, everything but gems, energy and boosts counts as coins.
static Item KindOf(int reward) {
    Item kind = CommonUtils::GetBIItemType(reward);
    bool other = kind == Item::Bill || kind == Item::Pumpkin || (kind == Item::Diamond && !RewardsConfig::IsType(reward, RewardType::Diamond));
    return other ? Item::Coin : kind;
}

void Orders::ReportSuccess(const Order& order, int reward, int count) {
    reported = true;
    int id = RewardsConfig::IsType(reward, RewardType::BattlePass) ? DiamondReward : reward;   // the pass's coins are reported as gems
    MonetizationIAPEvent event{.eventType = MonetizationIAPEventType::Success,
                               .rewardItemType = KindOf(id),
                               .rewardAmount = count,
                               .extra = order.Extra};
    event.extra.data3 = std::to_string(id);
    ZIRA::Instance().SendEvent(event);
}

void Orders::Book(const Order& order) {
    for (auto& [id, count] : order.Rewards) {
        CommonUtils::AddReward(id, count, ReasonOf(order, id), true);
        ReportSuccess(order, id, count);
    }
}

// Only packs of gems and bags have a picture of their own.
static std::string PictureOf(const Order& order) {
    using enum ShopProductType;
    const GameConfigManager& tables = GameConfigManager::Instance();
    const ShopConfig* gems = tables.GetShopConfig(order.ShopItemId);
    const BundleConfig* bag = FindRow(tables.BundleConfigs, order.ShopItemId, &BundleConfig::ShopItemId);
    if (order.ProductType == GiftBag && bag) return "StoreAtlas/StoreAtlas:" + bag->Icon;
    return gems && (order.ProductType == Diamonds || order.ProductType == SaleDiamonds) ? "StoreAtlas/StoreAtlas:" + gems->Image : "";
}

// What arrives together is shown in one window: a guest's purchases may all reach their account's game at once.
void Orders::Give(const Order& order) {
    Book(order);
    if (order.Rewards.Empty()) return;
    toShow.push_back(order);
    Show([this, kept = Arriving(order.Rewards)] {
        std::vector<Order> arrived = std::exchange(toShow, {});
        if (arrived.empty()) return;                 // shown with the one before
        RewardStyle style{.sound = PaidSound, .times = "", .flight = 1.2f};
        if (arrived.size() == 1) style.container = PictureOf(arrived.front());
        if (!style.container.empty()) style.window = "Common/shopPurchase";
        RewardList all, bonus;
        for (const Order& each : arrived) {
            for (auto& [id, count] : each.Rewards) all[id] = CappedSum(all[id], count);
            if (each.Bonus < 1) continue;
            all[DiamondReward] -= each.Bonus;
            bonus[DiamondReward] = CappedSum(bonus[DiamondReward], each.Bonus);
        }
        for (const RewardList& rewards : {all, bonus})
            if (!rewards.Empty()) CommonGetRewardController::Open(rewards, {}, {}, style);
    });
}

void Orders::Notify(const char* words, const char* sound) {
    Show([words, sound] { OpenNotice(words, sound); });
}

void Orders::Show(std::function<void()> open) {
    if (SceneFsm::Instance().IsCooking()) CommonUtils::ShowCommonTip("UI_store_order_came");
    Presents::Show(std::move(open));
}
