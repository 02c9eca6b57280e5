// Gem sales: packs with more gems, a lower price or extras. The server announces them; of the packs in the table "newchef" each player
// can buy one.
#pragma once

#include "engine/core/Columns.h"
#include "engine/core/Manager.h"
#include "game/core/TimeUtils.h"

#include <memory>
#include <set>

enum class OpsEventAction;
struct BIIAPExtra;
struct Order;
struct ShopConfig;

namespace Tessaly::Network::API::Protocol {
class ShopSaleConfig;
}

enum class StoreSaleGemType {
    Normal,                                          // no sale
    HandselMultiples,                                // the first pack brings 1 + Data1 times its gems
    SecondDiscount,                                  // the Data1-th one is sold as product Data3, Data2 % cheaper
    BuyGetFree,                                      // after Data1 packs Data2 more are free
    BuyGetSpin,                                      // after Data1 packs the player turns a wheel Data2 times
};

enum class StoreSaleSource { Icon, Notice, Coupon };   // where the player opened the sale from

enum class StoreSaleGemDisplayStyle { None, Button, RedPoint };     // how the lobby shows it

struct StoreSaleBuyGetSpinSpinConfig {               // a field of the wheel of BuyGetSpin
    int Id = 0;
    int Type = 0, Value = 0;                         // id of the reward, and how many
    int Weight = 0;
    int Position = 0;                                // not used: fields are sorted by Id
    ColumnList Columns() const;
};

struct StoreSaleConfigModel {
    int ShopItemId = 0;                              // the pack of gems on sale
    StoreSaleGemType StoreSaleType{};
    int StoreSaleData1 = 0, StoreSaleData2 = 0, StoreSaleData3 = 0;
    int LowLimit = 0, UpLimit = 0;                   // HandselMultiples: range of the extra gems, drawn per order; both 0: as Data1 says
    ::StoreSaleGemDisplayStyle StoreSaleGemDisplayStyle{};
    std::vector<StoreSaleBuyGetSpinSpinConfig> SpinConfig;
    std::string OpenType, OpenTypeParam;             // who may see it
    std::string StoreSaleInsId;                      // the save counts by it: a new id starts from 0
    int64_t StartTime = 0, EndTime = 0;

    static constexpr int64_t Never = CommonUtils::EndOfTime;
    int64_t ShownEnd() const;                        // Never if it has no end, or is over and the player is still owed something
    bool HasRandomBonus() const { return UpLimit > LowLimit; }
    int Times() const;                               // the pack brings its gems so many times; 1: as always, or with a drawn bonus
    int FullPacks() const;                           // number of packs at full price before a free or cheaper one, or a turn of the wheel
    bool IsForNewChefs() const;                      // the offer for a player's first gems
    std::string Description() const;
    std::string BuyText() const;                     // "Buy 2"; not for HandselMultiples
    std::string GetText() const;                     // "Get 1 free"
    BIIAPExtra Extra(StoreSaleSource source) const;  // for analytics, sent with purchases that started there
    void Report(OpsEventAction action) const;
};

class StoreSaleModel : public Manager<StoreSaleModel> {
public:
    using Sale = std::shared_ptr<const StoreSaleConfigModel>;

    void Init();                                     // when the tables have changed: forgets the server's sales, and when they were fetched
    void RequestActivityInfosFromServer();           // unless they were fetched recently

    bool HasGemSaleLive() const;                     // one can be used
    Sale GetDisplayItem() const;                     // the one to advertise: the first to end. Null if none can be used, or those with a
                                                     // display style run but can't be used yet
    Sale GetNewRovaItem() const;                     // the pack for new chefs; null once the player has ordered one
    Sale GetGemSaleConfig(int pack) const;           // the sale usable now for this pack or its cheaper version; null if none

    // -- Phases of a sale
    int BuyCount(const StoreSaleConfigModel& sale) const;
    bool IsSecondDiscountDiscount(const StoreSaleConfigModel& sale) const;   // the next pack is cheaper
    bool IsBuyGetFreeFree(const StoreSaleConfigModel& sale) const;           // the next pack is free
    bool IsBuyGetSpinSpin(const StoreSaleConfigModel& sale) const;           // next is a turn of the wheel
    Order OrderOf(const ShopConfig& pack) const;     // what a tap on the pack's price buys now; its gems and price are what to show
    void AddBuyCount(const Order& order);            // when an order was delivered, however late
    bool TakeFree(const ShopConfig& pack, const BIIAPExtra& extra);
    // The prize of the next turn: once drawn, it stays the same until it is claimed. Null if no turn is due.
    const StoreSaleBuyGetSpinSpinConfig* GetBuyGetSpinSpinReward(const StoreSaleConfigModel& sale);
    bool AddSpinReward(const StoreSaleConfigModel& sale);   // books it; false if it was claimed already

    // -- Some sales begin with a coupon: until the player has claimed it, the pack has its usual price
    Sale GetCouponItem() const;
    void SaveClaimCard(const StoreSaleConfigModel& sale);
    void TakeCoupons();                              // all of them, for the debug tools

    void SetRedPoint() const;                        // on the shop's button
    bool TryOpenNoticeDialog();                      // announces each kind of sale once per run
    bool TryOpenStoreGemDiscountGetCouponDialog();
    bool TryOpenNewRovaDialog();                     // announces the pack for new chefs, once a day; nothing calls it now

private:
    void Created() override;
    static Sale Read(const Tessaly::Network::API::Protocol::ShopSaleConfig& sent, std::string& fault);   // null: unusable
    void SetSales(std::vector<Sale> announced);
    bool IsRunning(const StoreSaleConfigModel& sale) const;
    bool IsOrdered(const StoreSaleConfigModel& sale) const;
    bool IsOpenCommonCondition() const;
    void BookPrizesOfGoneSales();
    void Changed();

    std::vector<Sale> saleConfigs;                   // in the server's order
    std::set<StoreSaleGemType> noticesShown;         // the player has seen their notices in this run
    std::string activityDataFetchedTime;             // UTC seconds; empty: never
};

struct StoreSaleUpdateEvent {};
