// What is sold for money, from the tap on a price to the goods.
//
//     Orders::Instance().Buy({.ShopItemId = sale.ShopItemId, .OfferId = sale.Id, .Rewards = sale.Rewards}, OwnedBy(*this, ...));
//
// The order takes along what the player was promised. However late it is paid, in this run or another one, he gets that, once,
// whatever has become of the offer. A kind of goods with more to do than handing over rewards says so in its own source file:
//
//     GOODS(Revive) {                                 // ShopProductType::Revive
//         if (!Find(order.OfferId)) return false;     // not now: the order is kept, and asked again each second
//         Orders::Instance().Give(order);             // the rewards, which the player then sees
//         return true;
//     }
//
// What belongs to a season says SEASON_GOODS: the order waits until the server has told in this run what runs, and since when.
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
    std::string OfferId;                             // of a sale; empty for what the shop always has
    RewardList Rewards;                              // what it brings; without any the tables say it
    int FullPacks = INT32_MAX;                       // of a gem sale: more at full price would use up what is free or cheaper
    BIIAPExtra Extra;                                // from where the player came; productId and transactionId are filled in

    ShopProductType ProductType{};                   // these two are filled in as well
    float Price = 0;                                 // in dollars
    ColumnList Columns() const;
};

class Orders : public Manager<Orders> {
public:
    // `done` comes once and later: whether the player has the goods now. He has been told why not.
    void Buy(Order order, std::function<void(bool)> done = {});

    void Give(const Order& order);                   // books the rewards, and shows that they have come
    void Book(const Order& order);                   // only books them: for who has a window of his own for it
    static constexpr const char* PaidSound = "sfx_purchase_success";
    void Tell(const char* words, const char* sound = PaidSound);   // that something else has come: the key of what he reads
    bool IsOnItsWay(ShopProductType type) const;     // one was ordered, and the player does not have the goods yet
    // An order whose note was lost is what is sold now for its shop item. False: nothing is, so it waits.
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
    // Hands over what was not paid for, as if it had been.
    void Present(Order order);

    struct Goods {
        using HandOver = bool (*)(const Order& order);
        Goods(ShopProductType type, HandOver handOver, bool ofSeason = false);
    };

private:
    void Created() override;
    void Step() override;
    static bool Complete(Order& order);              // from the tables; false: nobody could hand it over
    void Answer(const Order& order, PurchaseAnswer answer, const std::string& transaction, const std::function<void(bool)>& done);
    void DeliverAll();
    static std::optional<Order> ReadNote(const PaidOrder& paid);   // what was ordered; none: nobody could hand it over
    void Deliver(const PaidOrder& paid);
    bool HandOverOnce(const Order& order, bool isPaid);   // false: not now
    bool HandOver(const Order& order);
    void ReportSuccess(const Order& order, int reward, int count);
    void Show(std::function<void()> open);           // when no guests wait; until then a short word tells of it

    bool buying = false;                             // the player is asked for his money
    bool reported = false;                           // what is handed over
    double nextLook = 0;                             // in real time
    std::map<std::string, uint64_t> booked;          // the save's version that has the goods of this order
    std::set<std::string> unreadable;                // was logged
};

// Something was bought or given: offers show what they are now.
struct RefreshPurchaseStoreEvent {};

#define GOODS(Type) GOODS_OF(Type, false)
#define SEASON_GOODS(Type) GOODS_OF(Type, true)
#define GOODS_OF(Type, ofSeason)                                                          \
    static bool HandOver##Type(const Order& order);                                       \
    static const Orders::Goods goods##Type(ShopProductType::Type, HandOver##Type, ofSeason); \
    static bool HandOver##Type([[maybe_unused]] const Order& order)
