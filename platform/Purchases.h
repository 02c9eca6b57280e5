// The shop of the phone's maker, which takes the player's money.
//
// What was paid for stays here as an order, over any number of runs, until the game says that the player has his goods. An order
// can be told again even after that, so the game remembers what it has delivered.
//
// On the desktop nobody ever pays: a sheet asks what the shop is to pretend.
#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>
#include <vector>

struct Ware {
    std::string Product;             // as the shop knows it
    std::string Title, Price;        // as the player reads them
    bool Once = false;               // bought for good: who owns it gets it again without paying
};

struct PaidOrder {
    std::string Transaction;         // no other order has it
    std::string Product;
    std::string Note;                // what the game wrote on it when it was placed
    bool Paid = true;                // false: he owned it before
};

enum class PurchaseAnswer {
    Paid,                            // the order stands
    Waiting,                         // somebody else has to agree first; it comes by itself, perhaps in a later run
    Cancelled,
    Failed,
};

class Purchases : public PlatformService<Purchases> {
public:
    // In the player's currency; empty when it is not known.
    virtual std::string PriceOf(const std::string& /*product*/) { return {}; }
    // Answered once and later; what is paid has a transaction.
    using Answer = std::function<void(PurchaseAnswer, const std::string& transaction)>;
    virtual void Buy(const Ware& ware, const std::string& note, Answer done) = 0;
    virtual std::vector<PaidOrder> Orders() = 0;
    virtual bool Awaits(const std::string& /*product*/) { return false; }   // one is ordered and not paid yet
    virtual void Finish(const std::string& transaction) = 0;     // the player has the goods
    virtual bool Owns(const std::string& product) = 0;           // bought for good

    static std::unique_ptr<Purchases> Desktop();
};
