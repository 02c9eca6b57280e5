// A bubble that shows what a box holds.
#pragma once

#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"
#include "views/TipRewardView.h"

class TipRewardController : public WindowOf<TipRewardView> {
public:
    // Null when there is nothing in it. `withPieces`: of an outfit's pieces it also shows how many he has.
    static TipRewardController* ShowTipMsg(const RewardList& rewards, const Node& at, bool withPieces = false);
    // What is not, or not only, rewards of the tables.
    struct Thing {
        std::string picture, amount;
        int pieces = 0, count = 0;                          // instead: this reward, and how many of it
    };
    static TipRewardController* ShowThings(const std::vector<Thing>& things, const Node& at);
    void Fill(const std::vector<Thing>& things);
    // One more thing, that is no reward of the tables.
    void AddReward(const std::string& picture, const std::string& amount);
};
