// Presents that the player has received: letters, friends' energy, coupons and league rewards, by the id that the server gives each. The
// ids are noted in the same save as the rewards, so both reach the disk and other devices together. So each is paid once, even if an
// answer is lost or repeated, and the server may confirm a claim as often as it is asked.
#pragma once

#include "game/economy/Arriving.h"
#include "game/economy/RewardUtils.h"

#include <algorithm>
#include <functional>

struct Vec2;

namespace Presents {

bool Received(const std::string& id);
// Gives the player all rewards. Returns false if they have received this present before.
bool Receive(const std::string& id, const RewardList& rewards, const ItemChangeReasonArgs& reason);

// Adds a reward as the server names it, like "coin" and 100. Equal ones add up; unknown ones are left out.
void AddTo(RewardList& rewards, const std::string& name, uint32_t count);
bool IsKnown(const std::string& name);
// Taking a present with an unknown reward would lose that reward, so the present waits for newer tables.
template <class Sent>
bool AreAllKnown(const Sent& rewards) {
    return std::all_of(rewards.begin(), rewards.end(), [](const auto& reward) { return IsKnown(reward.reward_type()); });
}

// Opens as soon as the player isn't cooking, where a window would cost guests, and isn't being guided.
void Show(const Arriving& rewards);
void Show(std::function<void()> open);
// For presents without a window: they fly to their counters at once. During a level these are hidden, so nothing flies.
void Fly(const RewardList& rewards, Vec2 from, float seconds);

}  // namespace Presents
