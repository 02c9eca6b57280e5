// The fund: paid once, it brings a present on each of seven days, the first at once. Days begin at midnight on the player's clock.
#pragma once

#include "game/config/activity/ServerTables.h"
#include "game/economy/RewardUtils.h"
#include "game/schedule/ActivityEntityBaseModel.h"

struct StorageCookThanksGivingFundActivity;

struct ThanksGivingFundActivityConfig {
    std::vector<int> OpenType, OpenTypeParam;        // conditions, each with its value
    int ProductId = 0;                               // of the shop
    int totalValue = 0;                              // in diamonds
    int discount = 0;                                // percent
    ColumnList Columns() const;
};

struct ThanksGivingFundRewardConfig {
    int Day = 0;                                     // from 1
    int Reward = 0, RewardCount = 0;
    ColumnList Columns() const;
};

struct ThanksGivingFundTables {
    std::vector<ThanksGivingFundActivityConfig> activities;   // the first one counts
    std::vector<ThanksGivingFundRewardConfig> rewards;        // one for each day, in their order
    void Read(TableReader& file);
};

class ThanksGivingFundActivityModel : public ActivityEntityBaseModel<ThanksGivingFundActivityModel>,
                                      public ServerTables<ThanksGivingFundTables> {
public:
    ThanksGivingFundActivityModel() { activityName = "ActivityFund"; }
    static constexpr int DayCount = 7;
    enum class Stage { E_NeedBuy, E_Missed, E_Claimed, E_CanClaim, E_Wait };   // not bought, missed, claimed, to be claimed, to come

    bool IsActivityInReward() const override;        // as long as a player who has bought it has days left
    int GetDayIndex() const;                         // today's, from 0; above 6 when all are over, or it wasn't bought
    Stage GetStage(int day) const;
    bool CanSignIn() const { return GetStage(GetDayIndex()) == Stage::E_CanClaim; }
    const ThanksGivingFundRewardConfig* SignIn();    // grants today's; null if there is none
    RewardList ClaimRemainingDays();                 // grants the days that are left if the server has ended the fund early
    bool AutoOpenUI() const;                         // whether the window is due to open by itself: a day after it was last open
    void Buy();
    bool BuySuccess(const std::string& activity);    // false: another season's, too late for all its days, or bought already
    StorageCookThanksGivingFundActivity* GetStorageActivityData() const;

protected:
    bool TakeConfig(const std::string& json) override { return ReplaceTables("the fund", json); }
    bool CheckCondition() const override;

private:
    const ThanksGivingFundRewardConfig& GrantDay(int day);
};
