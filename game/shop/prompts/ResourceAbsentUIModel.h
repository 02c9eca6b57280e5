// Lets a player who lacks coins or banknotes pay with diamonds instead: shows what is missing and what it costs, and takes the whole
// price. Missing diamonds can be bought on the way.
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

    // `done` is called once: true if the price was paid.
    void OpenAbsentTransition(int cost1Id, int cost1Num, std::function<void(bool)> done, int cost2Id = 0, int cost2Num = 0);
    void OpenResourceAbsent(int storeId, std::function<void(bool)> done);    // for a row of "utilityitemstore"
    // Whether all of these rewards are diamonds or can be replaced by them.
    bool CanTransition(const std::vector<int>& rewardIds) const;

    // What paying a price would take at this moment.
    struct Bill {
        RewardList missing;
        RewardList spent;                            // what the player has of the price, and what replaces the missing items
        bool covered = true;                         // the player has everything in `spent`, and nothing else is missing
    };
    static Bill BillFor(const RewardList& price);
    static bool Pay(const RewardList& price);        // all or nothing

private:
    void Open(const RewardList& price, std::function<void(bool)> done);
};
