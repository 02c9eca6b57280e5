// The phone's app store, which charges the player.
//
// A purchase stays here as an order, even across runs, until the game reports that the player has the goods. The store may list an order
// again even after that, so the game remembers what it has delivered.
//
// On the desktop nobody ever pays: a sheet asks which result to simulate.
#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>
#include <vector>

struct StoreItem {
    std::string Product;             // id in the store
    std::string Title, Price;        // as shown to the player
    bool Once = false;               // bought for good: an owner gets it again without paying
};

struct PaidOrder {
    std::string Transaction;         // unique id of the order
    std::string Product;
    std::string Note;                // set by the game when it placed the order
    bool Paid = true;                // false: the player already owned it
};

enum class PurchaseAnswer {
    Paid,                            // the order has been added
    Waiting,                         // somebody else has to approve it; the order appears later, perhaps in another run
    Cancelled,
    Failed,
};

class Purchases : public PlatformService<Purchases> {
public:
    // In the player's currency; empty if unknown.
    virtual std::string PriceOf(const std::string& /*product*/) { return {}; }
    // Called once, later. `transaction` is empty unless the answer is Paid or Waiting.
    using Answer = std::function<void(PurchaseAnswer, const std::string& transaction)>;
    virtual void Buy(const StoreItem& item, const std::string& note, Answer done) = 0;
    virtual std::vector<PaidOrder> Orders() = 0;
    virtual bool IsPending(const std::string& /*product*/) { return false; }   // an order has been placed but not paid yet
    virtual void Finish(const std::string& transaction) = 0;     // tells the platform that the player has the goods

    static std::unique_ptr<Purchases> Desktop();
};
