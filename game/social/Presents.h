// What the player has received: letters, friends' energy and coupons, by the id that the server gives each. The note stands in his
// save beside what it brought, so both come to the disk together, and to his other devices. So each is paid once, however often an
// answer is lost or comes again; and the server may say yes as often as it is asked.
#pragma once

#include "game/economy/RewardUtils.h"

#include <algorithm>
#include <functional>

namespace Presents {

bool Received(const std::string& id);
// Gives the player all of it, unless he has received it before: then false.
bool Receive(const std::string& id, const RewardList& rewards, const ItemChangeReasonArgs& reason);

// "coin" and 100, as the server writes it. Equal ones add up; what this game does not know is left out.
void AddTo(RewardList& rewards, const std::string& name, uint32_t count);
bool Knows(const std::string& name);
// Whoever takes what holds something else would lose that. It waits until newer tables have come.
template <class Sent>
bool KnowsAll(const Sent& rewards) {
    return std::all_of(rewards.begin(), rewards.end(), [](const auto& reward) { return Knows(reward.reward_type()); });
}

// He sees it as soon as he is not cooking: a window would cost guests.
void Show(const RewardList& rewards, const std::string& description);
void Show(std::function<void()> open);

}  // namespace Presents
