// Packs for money, of which the player can buy a few each day.
#pragma once

#include "game/config/activity/ServerTables.h"
#include "game/schedule/ActivityEntityBaseModel.h"

struct Order;

struct ThanksGivingPackActivityConfig {
    std::vector<int> OpenType, OpenTypeParam;        // conditions, each with its value; these and the limit are read from the first pack
    int PurchaseLimit = 0;                           // packs a day, of all kinds together
    int ProductId = 0;                               // of the shop
    std::string PackName, Icon;                      // text key; in the shop's pictures
    int Discount = 0;                                // percent
    std::vector<int> Reward, RewardCount;
    ColumnList Columns() const;
};

struct ThanksGivingPackTables {
    std::vector<ThanksGivingPackActivityConfig> Configs;
    void Read(TableReader& file);
};

class ThanksGivingPackActivityModel : public ActivityEntityBaseModel<ThanksGivingPackActivityModel>,
                                      public ServerTables<ThanksGivingPackTables> {
public:
    ThanksGivingPackActivityModel() { activityName = "ActivityDayLimitPurchase"; }
    int GetLeft() const;                             // packs that the player can still buy today
    void Buy(const ThanksGivingPackActivityConfig& pack);
    void AddCurDayCount(int shopItemId);
    Order OrderOf(const ThanksGivingPackActivityConfig& pack) const;

protected:
    bool TakeConfig(const std::string& json) override { return ReplaceTables("the daily packs", json); }
    bool CheckCondition() const override;

private:
    int GetDayIndex() const;                         // since the start
};
