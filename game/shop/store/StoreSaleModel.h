// Gem sales: packs that bring more than their gems. The server announces them; of those in the table "newchef" each player has one.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/Columns.h"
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

enum class StoreSaleDoor { Icon, Notice, Coupon };   // by which the player comes to it

enum class StoreSaleGemDisplayStyle { None, Button, RedPoint };     // what the lobby shows of it

struct StoreSaleBuyGetSpinSpinConfig {               // a field of that wheel
    int Id = 0;
    int Type = 0, Value = 0;                         // the reward, and how many
    int Weight = 0;
    int Position = 0;                                // not used: they stand in the order of their ids
    ColumnList Columns() const;
};

struct StoreSaleConfigModel {
    int ShopItemId = 0;                              // the pack
    StoreSaleGemType StoreSaleType{};
    int StoreSaleData1 = 0, StoreSaleData2 = 0, StoreSaleData3 = 0;
    int LowLimit = 0, UpLimit = 0;                   // of HandselMultiples: so many more, drawn when he buys; 0 = as Data1 says
    ::StoreSaleGemDisplayStyle StoreSaleGemDisplayStyle{};
    std::vector<StoreSaleBuyGetSpinSpinConfig> SpinConfig;
    std::string OpenType, OpenTypeParam;             // who may see it
    std::string StoreSaleInsId;                      // a new one begins anew
    int64_t StartTime = 0, EndTime = 0;

    static constexpr int64_t Never = CommonUtils::EndOfTime;
    int64_t ShownEnd() const;                        // Never: it has none, or is over, and only owes the player something
    bool HasEnd() const { return ShownEnd() < Never; }
    bool IsDrawn() const { return UpLimit > LowLimit; }
    int FullPacks() const;                           // so many are paid in full before something is free or cheaper
    bool IsNewChefs() const;                         // the offer for a player's first gems
    std::string Description() const;
    BIIAPExtra Extra(StoreSaleDoor door) const;      // what is said of a purchase to which it has led
    void Report(OpsEventAction action) const;
};

class StoreSaleModel : public Manager<StoreSaleModel> {
public:
    using Sale = std::shared_ptr<const StoreSaleConfigModel>;

    void Init();                                     // the tables are new: the server is asked anew
    void RequestActivityInfosFromServer();           // unless it has told them lately

    bool HasGemSaleLive() const { return GetDisplayItem() != nullptr; }
    Sale GetDisplayItem() const;                     // the one that ends first, of those that want to be seen
    Sale GetNewRovaItem() const;                     // a new player's own, until he has bought his first pack
    Sale GetGemSaleConfig(int pack) const;           // that the player can use now; null for none. Also by what it sells cheaper

    // -- Its phases
    int BuyCount(const StoreSaleConfigModel& sale) const;
    bool IsSecondDiscountDiscount(const StoreSaleConfigModel& sale) const;   // the next one is cheaper
    bool IsBuyGetFreeFree(const StoreSaleConfigModel& sale) const;           // is free
    bool IsBuyGetSpinSpin(const StoreSaleConfigModel& sale) const;           // is a turn of the wheel
    Order OrderOf(const ShopConfig& pack) const;     // what a tap on the pack's price buys now: its gems and its price are shown
    void AddBuyCount(const Order& order);            // it was delivered, however late
    bool TakeFree(const ShopConfig& pack);
    const StoreSaleBuyGetSpinSpinConfig* Spin(const StoreSaleConfigModel& sale);   // what it brings is the player's; null: it is not his turn

    // -- Some begin with a coupon: until the player has taken it from its letter, the pack has its usual price
    Sale GetCouponItem() const;
    void SaveClaimCard(const StoreSaleConfigModel& sale);
    void TakeCoupons();                              // all of them, for the debug tools

    void SetRedPoint() const;                        // of the store
    bool TryOpenNoticeDialog();                      // tells of each kind once in a run
    bool TryOpenStoreGemDiscountGetCouponDialog();
    bool TryOpenNewRovaDialog();                     // tells new players of theirs, once a day; nothing asks for it now

private:
    void Created() override;
    static Sale Read(const Tessaly::Network::API::Protocol::ShopSaleConfig& sent, std::string& fault);   // null: it cannot be used
    void SetSales(std::vector<Sale> announced);
    bool IsRunning(const StoreSaleConfigModel& sale) const;
    bool IsOrdered(const StoreSaleConfigModel& sale) const;
    bool IsOpenCommonCondition() const;
    void Changed();

    std::vector<Sale> SaleConfigs;                   // in the server's order
    std::set<StoreSaleGemType> told;                 // the player has seen their notices
    std::string m_ActivityDataFetchedTime;           // UTC seconds; empty: never
};

struct StoreSaleUpdateEvent {};
