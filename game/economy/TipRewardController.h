// A bubble that shows what a box holds.
#pragma once

#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"
#include "views/TipRewardView.h"

class TipRewardController : public WindowOf<TipRewardView> {
public:
    // An entry that can also be something other than a reward from the tables, such as a photo. Without a picture it isn't shown.
    struct Entry {
        std::string picture, amount;
        int pieces = 0, count = 0;                          // instead of those: the id of a reward of pieces, and how many
    };
    // Null if the box is empty. `others`: what is in it besides the rewards. `chefsBox`: amounts read "x5", and for pieces of an outfit it
    // also shows how many the player has.
    static TipRewardController* ShowTipMsg(const RewardList& rewards, const Node& at, std::vector<Entry> others = {}, bool chefsBox = false);
    static TipRewardController* ShowEntries(std::vector<Entry> entries, const Node& at);
    void Fill(const std::vector<Entry>& entries);

private:
    void AddReward(const std::string& picture, const std::string& amount);
};
