// One item of the older upgrade shop: what its next step changes and costs. If it is complete, only what it can do.
#pragma once

#include "game/restaurant/oldupgrades/UpgradeShopModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/UpgradeUIView.h"

class UpgradeUIController : public WindowOf<UpgradeUIView> {
public:
    static UpgradeUIController* Open(const UpgradeDetailModel& detail);

private:
    void Init(const UpgradeDetailModel& detail);
    void ShowChange(UpgradeChangeView& row, bool shown, int from, int to);
    void OnBtnUpgrade();
    void OnBtnFindCoin();
    void OnBtnWatch();
    void StartGuider();

    std::optional<UpgradeDetailModel> upgradeDetailModel;
};
