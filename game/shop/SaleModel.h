// Base of the sales in which the server offers bundles for money, limited in time, in number, and to certain players.
#pragma once

#include "engine/core/Columns.h"
#include "game/schedule/ActivityResHotUpdate.h"

#include <map>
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
    std::string ShowUI;                                      // the window's template
    std::string Title;                                       // text key

    std::string MainUIButton;                                // the template of its button in the lobby; empty: the usual one
    std::map<int, std::string> Pictures;                     // sprites of rewards that don't have their usual picture
    std::string Name;                                        // text key of a package; if empty, the card shows its gems or first reward
    std::string ActivityBundleId;                            // unique to this sale; the save counts purchases by it
    int Window = 0;                                          // sales of one bundle with the same number share a window
    std::string ServerActivityBundleId;                      // the bundle that the sale and its files came with
    int64_t StartTime = 0, EndTime = 0;                      // on the server's clock
    bool ManualEnd = false;
    ColumnList Columns() const;                              // only the members that are in the sale's JSON
    int DiscountPercent() const;                             // 0: none
};

// As the server sends it; `config` is JSON.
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

    static void RequestSeasons();                            // after the login: all sales, and the activities
    virtual void RequestActivityInfosFromServer();           // unless they were fetched recently
    void TryPullBundleRes();                                 // downloads missing files

    const std::vector<Sale>& Sales() const { return sales; }
    static void Report(const SaleConfig& sale, OpsEventAction action, const std::string& data2 = {});
    static Order OrderOf(const SaleConfig& sale);
    // Gives the rewards and counts the purchase. If the order's contents were lost, takes the current offer's; false if there is none.
    bool Deliver(Order order);
    // Whether the player can buy it now. `isAuto`: also whether it may open by itself, which happens once a day.
    bool CheckIfCanOpen(const SaleConfig& sale, bool isAuto) const;
    bool IsSaleAvailable(const SaleConfig& sale) const;      // the player can buy it once more
    bool IsOnSale(const SaleConfig& sale) const;             // and the server hasn't withdrawn it
    void MarkShown(const SaleConfig& sale);
    void AddBuyCount(const std::string& activityBundleId);
    static bool IsUsable(const SaleConfig& sale);            // its shop item and its rewards are in the tables

    // Replaces all sales. `sentAt`: when the server sent them, in UTC seconds.
    void SetSales(const std::vector<SaleBundle>& bundles, int64_t sentAt);
    virtual void RequestSales() = 0;

protected:
    // Adds what the bundle offers this player. Returns false if the bundle can't be used.
    virtual bool Read(const SaleBundle& bundle, std::vector<SaleConfig>& offered) = 0;
    virtual StorageCookSale& StateOf(const std::string& activityBundleId) const = 0;
    void Forget();

private:
    std::vector<Sale> sales;
    std::string fetchedAt;                                   // UTC seconds; empty: never
};
