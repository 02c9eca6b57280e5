// The one rule for all balances on the screen: they show what the player owns, less what is still on its way to them.
#pragma once

#include "game/config/Rewards.h"

#include <memory>

// Rewards that the player owns already, but hasn't seen arrive: they wait for their window, lie in a closed box, or fly. Whoever shows
// them next keeps this, from the frame in which they are booked. When the last copy is gone, for whatever reason, the balances rise.
class Arriving {
public:
    using List = std::vector<std::pair<int, int>>;          // reward ids and amounts
    Arriving() = default;
    explicit Arriving(List rewards);
    explicit Arriving(const RewardList& rewards) : Arriving(List(rewards.begin(), rewards.end())) {}
    Arriving(int rewardId, int count) : Arriving(List(1, {rewardId, count})) {}
    explicit operator bool() const { return bool(kept); }

private:
    std::shared_ptr<const List> kept;
};

int ShownBalance(int rewardId);                             // of coins, diamonds, banknotes or energy
