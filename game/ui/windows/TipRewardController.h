// A bubble that shows what a box holds.
#pragma once

#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"
#include "views/TipRewardView.h"

class TipRewardController : public WindowOf<TipRewardView> {
public:
    // Null when there is nothing in it.
    static TipRewardController* ShowTipMsg(const RewardList& rewards, const Node& at);
    // One more thing, that is no reward of the tables.
    void AddReward(const std::string& picture, const std::string& amount);
};
