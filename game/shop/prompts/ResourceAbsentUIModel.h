// For whoever wants something and lacks coins or banknotes for it: shows what is missing and what it costs in diamonds, and takes
// the whole price. Diamonds that are missing too can be bought on the way.
//
//     ResourceAbsentUIModel::Instance().OpenAbsentTransition(BillReward, 40, OwnedBy(*this, [this](bool paid) {
//         if (paid) Own(chair);
//     }));
#pragma once

#include "engine/core/Manager.h"
#include "game/economy/RewardUtils.h"

class ResourceAbsentUIModel : public Manager<ResourceAbsentUIModel> {
public:
    static constexpr int gBillRewardId = BillReward;

    // `done` comes once: true when the price was paid, false when the player went on without.
    void OpenAbsentTransition(int cost1Id, int cost1Num, std::function<void(bool)> done, int cost2Id = 0, int cost2Num = 0);
    void OpenResourceAbsent(int storeId, std::function<void(bool)> done);    // for a row of "utilityitemstore"
    // Whether each of them is a diamond or can be had for diamonds.
    bool CanTransition(const std::vector<int>& rewardIds) const;

    // What paying a price comes to at this moment.
    struct Bill {
        RewardList missing;
        RewardList spent;                            // with what takes the place of the missing
        bool covered = true;                         // the player has all of that
    };
    static Bill Reckon(const RewardList& price);
    static bool Pay(const RewardList& price);        // all or nothing

private:
    void Open(const RewardList& price, std::function<void(bool)> done);
};
