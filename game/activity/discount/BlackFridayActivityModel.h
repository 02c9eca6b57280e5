// Bags at a low price. Each player has one day for them, from when they may first see them, and can buy each bag once.
#pragma once

#include "game/config/activity/ServerTables.h"
#include "game/schedule/ActivityEntityBaseModel.h"

struct Order;

struct BlackFridayActivityConfig {
    int Id = 0;
    std::vector<int> OpenType, OpenTypeParam;        // conditions, each with its value; the first bag's hold for all
    int ProductId = 0;                               // of the shop
    int Discount = 0;                                // percent
    std::vector<int> Reward, RewardCount;
    int SpeciallyReward = 0, SpeciallyRewardCount = 0;   // an extra reward; 0: none
    ColumnList Columns() const;
};

struct BlackFridayTables {
    std::vector<BlackFridayActivityConfig> Configs;
    void Read(TableReader& file);
};

class BlackFridayActivityModel : public ActivityEntityBaseModel<BlackFridayActivityModel>, public ServerTables<BlackFridayTables> {
public:
    BlackFridayActivityModel() { activityName = "ActivityLimitTimeDiscount"; }
    bool InitFromServerData(const ActivityRecord& record) override;
    bool IsBuy(int id) const;
    void Buy(const BlackFridayActivityConfig& bag);
    void BuySuccess(int id);
    Order OrderOf(const BlackFridayActivityConfig& bag) const;

protected:
    bool TakeConfig(const std::string& json) override { return ReplaceTables("the discount", json); }
    bool CheckCondition() const override;            // a bag is left, and the player is admitted
    void OnActivityStateUpdate(State old) override;
};
