/*
 * Simulates an app store. Buy opens a sheet on which somebody picks the outcome; unless that is a
 * failure or a cancellation, Add puts an order into the ledger and writes it to disk. Orders lists
 * the entries whose time has come, and Finish removes one once the game has delivered it. The list
 * of owned products isn't touched by Finish, so buying such a product again gives an order marked
 * as not paid.
 */
#include "platform/Purchases.h"

#include "engine/core/Clock.h"
#include "engine/core/Columns.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "platform/Away.h"

#include <algorithm>

namespace {

struct Entry {
    std::string transaction, product, note;
    bool paid = true;
    double from = 0;   // when Orders() starts to list it, in this run's real time; the next run lists it at once
    ColumnList Columns() const;
};
// `from` is left out, so it is 0 after loading and a waiting order is due at once.
COLUMNS(Entry, transaction, product, note, paid)

// Stored in the file "purchases.json" in the player's data folder.
struct Ledger {
    int count = 0;   // number of orders so far; the last one's id ends with it
    std::vector<Entry> orders;
    std::vector<std::string> owned;   // products bought for good, also while their order waits
    ColumnList Columns() const;
};
COLUMNS(Ledger, count, orders, owned)

class SimulatedPurchases : public Purchases {
public:
    SimulatedPurchases() {
        if (!Files::Exists(file)) return;
        auto document = JsonDocument::Parse(Files::Read(file).value_or(""));
        ReadContext context;
        if (document && ReadRecord(ledger, document->Root(), context)) return;
        Log::Warning("purchases.json cannot be read: {}", context.problem);
        // The unreadable file is put aside before a later Write can replace it. The ledger is then
        // reset, as reading may have filled part of it.
        Files::PutAside(file);
        ledger = {};
    }

    void Buy(const StoreItem& item, const std::string& note, Answer done) override {
        bool again = item.Once && Owns(item.Product);
        AwaySheet sheet{.Title = again ? "UI_Away_PayAgain" : "UI_Away_Pay",
                        .Choices = {"UI_Away_PayNow", "UI_Away_PayFails", "UI_Away_PayWaits", "UI_Away_PayLater"},
                        .Text = fmt::format("{}, {}", item.Title, item.Price)};
        Away::Instance().Leave(sheet, [this, item, note, again, done = std::move(done)](const AwayResult& result) {
            // Seconds until the order is listed, by the index of the choice. With choice 2 at real
            // time 100, `from` becomes 110: the answer is Waiting, IsPending is true until 110,
            // and from then on Orders lists it. Choice 3 doesn't come due in this run, only in the
            // next. The entry for choice 1 is just a filler, as that choice adds no order.
            static constexpr double never = 1e30, delays[] = {0, 0, 10, never};
            if (result.choice < 0) return done(PurchaseAnswer::Cancelled, "");
            std::string transaction = result.choice == 1 ? "" : Add(item, note, !again, delays[result.choice]);
            if (transaction.empty()) return done(PurchaseAnswer::Failed, "");
            done(result.choice ? PurchaseAnswer::Waiting : PurchaseAnswer::Paid, transaction);
        });
    }

    std::vector<PaidOrder> Orders() override {
        std::vector<PaidOrder> due;
        for (const Entry& order : ledger.orders)
            if (order.from <= Clock::Instance().RealTime()) due.push_back({order.transaction, order.product, order.note, order.paid});
        return due;
    }

    bool IsPending(const std::string& product) override {
        // The exact opposite of the test in Orders, so an order is either pending or listed, not
        // both.
        return std::ranges::any_of(ledger.orders, [&](const Entry& order) {
            return order.product == product && order.from > Clock::Instance().RealTime();
        });
    }

    void Finish(const std::string& transaction) override {
        if (std::erase_if(ledger.orders, [&](const Entry& order) { return order.transaction == transaction; })) Write();
    }

private:
    bool Owns(const std::string& product) const { return std::ranges::count(ledger.owned, product) > 0; }
    // Returns an empty text if the file can't be written: an order that isn't stored counts as not paid.
    std::string Add(const StoreItem& item, const std::string& note, bool paid, double delay) {
        // Kept to undo the count, the order and the ownership together if writing fails, so that
        // memory doesn't run ahead of the file.
        Ledger before = ledger;
        // The count is stored with the ledger and goes on in the next run, so two orders within
        // the same millisecond still get different ids.
        std::string transaction = fmt::format("test-{}-{}", Clock::Instance().UtcNow(), ++ledger.count);
        ledger.orders.push_back({transaction, item.Product, note, paid, Clock::Instance().RealTime() + delay});
        if (item.Once && !Owns(item.Product)) ledger.owned.push_back(item.Product);
        if (Write()) return transaction;
        ledger = before;
        return {};
    }
    bool Write() {
        std::string text;
        WriteRecord(ledger, text);
        return static_cast<bool>(Files::Replace(file, text, {.secret = true, .sync = true}));
    }

    const std::string file = Files::DataFolder() + "/purchases.json";
    Ledger ledger;
};

}   // namespace

std::unique_ptr<Purchases> Purchases::Desktop() { return std::make_unique<SimulatedPurchases>(); }
