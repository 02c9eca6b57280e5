// The one rule for all balances on the screen: they show what the player owns, less what is still on its way to them.
#pragma once

#include "game/config/Rewards.h"

#include <memory>

// Rewards that the player owns already, but hasn't seen arrive: they wait for their window, lie in a closed box, or fly. Whoever shows
// them next keeps this list, from the frame in which they are booked, and hands it on: copies count once. When the last one is gone, for
// whatever reason, the balances rise.
class Arriving {
public:
    using List = std::vector<std::pair<int, int>>;          // reward ids and amounts
    Arriving() = default;
    Arriving(List rewards);
    Arriving(const RewardList& rewards) : Arriving(List(rewards.begin(), rewards.end())) {}
    Arriving(std::initializer_list<std::pair<int, int>> rewards) : Arriving(List(rewards)) {}
    Arriving(int rewardId, int count) : Arriving(List(1, {rewardId, count})) {}
    static void Forget();                                   // another save was loaded: nothing is on its way to that

    bool Empty() const { return !kept || kept->empty(); }
    auto begin() const { return kept ? kept->begin() : List::const_iterator(); }
    auto end() const { return kept ? kept->end() : List::const_iterator(); }

private:
    std::shared_ptr<const List> kept;
};

int ShownBalance(int rewardId);                             // of currencies, energy and boosts; unlimited energy in seconds
// For counters, which ask in each frame: counts up to what has landed, in all of them alike, so that no number falls back where another
// counter takes over. What was spent disappears at once.
struct Counting {
    int Number = 0;
    bool Begins = false, Ends = false;                      // in this frame
};
Counting CountedBalance(int rewardId);
std::string ShownEnergy();                                  // "3/5"; "∞" while it is unlimited
