// What all sales have in common that the server announces: bundles for money, each for a time, so often, and for some players.
#pragma once

#include "engine/data/Columns.h"
#include "game/activity/framework/ActivityResHotUpdate.h"

#include <memory>

enum class OpsEventAction;
struct Order;
struct StorageCookSale;

struct SaleConfig {
    int Id = 0;
    int ShopItemId = 0;
    int MaxBuyCount = 0;
    std::vector<int> OpenType, OpenTypeParam;                // who may see it
    std::string Discount;                                    // "30%", or "30"
    std::vector<int> RewardItemList, RewardItemCountList;
    std::string ShowUI;                                      // the window's design
    std::string Title;                                       // text key

    std::string Name;                                        // of a package, text key; else its gems stand there
    std::string ActivityBundleId;                            // its own: what the save counts by
    int Window = 0;                                          // of one bundle those with the same number are shown together
    std::string ServerActivityBundleId;                      // that of its files
    int64_t StartTime = 0, EndTime = 0;                      // on the server's clock
    bool ManualEnd = false;
    ColumnList Columns() const;                              // of what stands in its text
    int DiscountPercent() const;                             // 0: none
    bool HasEnd() const;
};

// As the server sends it.
struct SaleBundle {
    std::string id, config;
    int64_t start = 0, end = 0;
    bool manualEnd = false;
    std::vector<std::string> files;
    ColumnList Columns() const;
};

class SaleModel : public ActivityResHotUpdate {
public:
    using Sale = std::shared_ptr<const SaleConfig>;

    virtual void RequestActivityInfosFromServer();           // unless it has told them lately
    void TryPullBundleRes();                                 // downloads what they lack

    const std::vector<Sale>& Sales() const { return sales; }
    static void Report(const SaleConfig& sale, OpsEventAction action, const std::string& data2 = {});
    static Order OrderOf(const SaleConfig& sale);
    // What was paid for, and that it was. An order that has lost its note is what is offered now, or waits for that.
    bool Deliver(Order order);
    // Whether the player can buy it now; `isAuto`: and is to be told of it, which happens once a day.
    bool CheckIfCanOpen(const SaleConfig& sale, bool isAuto) const;
    bool IsSaleAvailable(const SaleConfig& sale) const;      // he has not bought all that he may
    bool IsOnSale(const SaleConfig& sale) const;             // and the server has not taken it back
    void PopShown(const SaleConfig& sale);
    void AddBuyCount(const std::string& activityBundleId);
    static bool IsUsable(const SaleConfig& sale);            // what it sells and brings is in the tables

    // From the answer, or what it was when the server told it, in UTC seconds.
    void Take(const std::vector<SaleBundle>& bundles, int64_t told);
    virtual void Ask() = 0;

protected:
    // Adds what the bundle offers this player. False: it cannot be used.
    virtual bool Read(const SaleBundle& bundle, std::vector<SaleConfig>& offered) = 0;
    virtual StorageCookSale& StateOf(const std::string& activityBundleId) const = 0;
    void Forget();

private:
    std::vector<Sale> sales;
    std::string fetched;                                     // UTC seconds; empty: never
};
