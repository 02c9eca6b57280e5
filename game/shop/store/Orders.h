// Purchases for money, from the tap on a price to the delivery.
//
//     Orders::Instance().Buy({.ShopItemId = sale.ShopItemId, .OfferId = sale.Id, .Rewards = sale.Rewards}, OwnedBy(*this, ...));
//
// An order stores what the player was promised. However late it is paid, in this run or a later one, the player gets exactly that,
// once, even if the offer is gone. If another save replaces the one with the goods before the server has them, that one gets them; so does
// an account's game for which a guest gives up their own. Goods that do more than give rewards register a rule in their own source file:
//
//     GOODS(Revive) {                                 // ShopProductType::Revive
//         if (!Find(order.OfferId)) return false;     // not now: the order is kept and tried again each second
//         Orders::Instance().Give(order);             // books the rewards and shows them
//         return true;
//     }
//
// Goods of a season use SEASON_GOODS: the order waits until the server has sent the running seasons in this run.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/ItemTables.h"
#include "game/economy/RewardUtils.h"
#include "game/services/MonetizationEvents.h"

#include <map>
#include <optional>
#include <set>

enum class PurchaseAnswer;
struct PaidOrder;

struct Order {
    int ShopItemId = 0;
    std::string OfferId;                             // id of the sale; empty for the shop's regular goods
    RewardList Rewards;                              // if empty, filled in from the tables
    int Bonus = 0;                                   // gems among the rewards that a second window shows
    int FullPacks = INT32_MAX;                       // gem sales: full-price packs beyond this don't use up free or cheaper ones
    BIIAPExtra Extra;                                // for analytics; productId and transactionId are filled in

    ShopProductType ProductType{};                   // this and Price are filled in as well
    float Price = 0;                                 // in dollars
    ColumnList Columns() const;
};

class Orders : public Manager<Orders> {
public:
    // `done` is called once, after this call: true if the player has the goods now. Callers needn't report a failure.
    void Buy(Order order, std::function<void(bool)> done = {});

    void Give(const Order& order);                   // books the rewards and shows them
    void Book(const Order& order);                   // only books them, for callers that show them in a window of their own
    static constexpr const char* PaidSound = "sfx_purchase_success";
    void Notify(const char* words, const char* sound = PaidSound);   // shows a notice for goods without rewards; `words` is a text key
    void ReportSuccess(const Order& order, int reward, int count);   // to analytics; only for what Book doesn't book
    bool IsPending(ShopProductType type) const;      // one was ordered, and the player does not have the goods yet
    // If the order's contents were lost, takes the current offer's for its shop item. Returns false if there is none: the order waits.
    template <class Offers, class ShopItem, class Make>
    static bool Restore(Order& order, const Offers& offers, ShopItem shopItem, Make orderOf) {
        if (!order.Rewards.Empty()) return true;
        auto offer = std::ranges::find(offers, order.ShopItemId, shopItem);
        if (offer == std::ranges::end(offers)) return false;
        Order sold = orderOf(*offer);
        order.OfferId = sold.OfferId;
        order.Rewards = sold.Rewards;
        return !order.Rewards.Empty();
    }
    // Hands over free goods as if they had been paid for.
    void GiveFree(Order order);

    struct Goods {
        using HandOver = bool (*)(const Order& order);
        Goods(ShopProductType type, HandOver handOver, bool ofSeason = false);
    };

private:
    void Created() override;
    void Step() override;
    static bool Complete(Order& order);              // fills in the order from the tables; false if the goods are unknown
    void OnAnswer(PurchaseAnswer answer, const std::string& transaction, const std::function<void(bool)>& done);
    void DeliverAll();
    static std::optional<Order> ReadNote(const PaidOrder& paid);   // the stored order; none if its goods are unknown
    void Deliver(const PaidOrder& paid);
    void DeliverGuestOrders();                       // to the game of the account that a guest has signed in to
    bool IsUploaded(const std::string& transaction);
    bool HandOverOnce(const Order& order, bool isPaid);   // false: try again later
    bool HandOver(const Order& order);
    void Show(std::function<void()> open);           // as soon as the player isn't cooking; until then only a short tip

    bool buying = false;                             // the payment sheet is open
    bool reported = false;                           // analytics knows of the goods being handed over
    std::vector<Order> toShow;                       // booked, but their window hasn't opened yet
    double nextCheck = 0;                            // when to check for paid orders again, in real time
    std::map<std::string, uint64_t> booked;          // by transaction: the save's version that contains its goods
    std::set<std::string> unreadable;                // transactions whose failure was logged
};

// An order was delivered or waits for approval, or a gem sale has changed: whatever shows goods must be refreshed.
struct RefreshPurchaseStoreEvent {};

#define GOODS(Type) GOODS_OF(Type, false)
#define SEASON_GOODS(Type) GOODS_OF(Type, true)
#define GOODS_OF(Type, ofSeason)                                                          \
    static bool HandOver##Type(const Order& order);                                       \
    static const Orders::Goods goods##Type(ShopProductType::Type, HandOver##Type, ofSeason); \
    static bool HandOver##Type([[maybe_unused]] const Order& order)
