// A bubble that shows what a box holds.
#pragma once

#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"
#include "views/TipRewardView.h"

class TipRewardController : public WindowOf<TipRewardView> {
public:
    // Null if the box is empty. `withPieces`: for pieces of an outfit, also shows how many the player has. `photo`: the picture of a photo
    // that is in it, too.
    static TipRewardController* ShowTipMsg(const RewardList& rewards, const Node& at, bool withPieces = false,
                                           const std::string& photo = {});
    // An entry that can also be something other than a reward from the tables.
    struct Entry {
        std::string picture, amount;
        int pieces = 0, count = 0;                          // instead of those: the id of a reward of pieces, and how many
    };
    static TipRewardController* ShowEntries(std::vector<Entry> entries, const Node& at);
    void Fill(const std::vector<Entry>& entries);
    // Adds an entry that isn't in the reward tables.
    void AddReward(const std::string& picture, const std::string& amount);
};
