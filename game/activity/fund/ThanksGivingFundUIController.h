// The fund's seven days, and what it costs.
#pragma once

#include "game/activity/fund/ThanksGivingFundActivityModel.h"
#include "game/schedule/UIActivityWindow.h"
#include "views/FundMainUIView.h"

class ThanksGivingFundUIController : public UIActivityWindow<ThanksGivingFundActivityModel, FundMainUIView> {
public:
    static constexpr const char* Path = "ActivityFund/FundMainUI";
    static ThanksGivingFundUIController* Open();

private:
    void PrivateAwake() override;
    void Refresh();                                  // each second: a day may have ended
    void ShowDay(DayCellView& cell, const ThanksGivingFundRewardConfig& reward);
    void Claim();
};
