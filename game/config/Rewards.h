// What the tables say about rewards: everything that can be won, claimed or bought. Each is named by the Id of its RewardsConfig.
// `game/economy/RewardUtils.h` gives and takes them.
#pragma once

#include "engine/core/OrderedMap.h"

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

struct RewardsConfig;

using RewardList = OrderedMap<int, int>;   // amounts by reward id, in the order in which they are shown

// Ids that the code uses directly. Each world has its own coins: see CommonUtils::GetCurWorldCoin.
inline constexpr int DiamondReward = 101, EnergyReward = 301, EndlessEnergyReward = 302, BillReward = 601;

namespace CommonUtils {

// -- Lists. "201,50#5,3" is 50 coins of the first world and 3 of reward 5; in "5,1,3" the lower amount counts.
RewardList RewardStringToData(std::string_view text);
RewardList RewardsOf(std::initializer_list<std::pair<int, int>> columns);   // pairs like {Reward1_ID, Reward1_Num}; id 0 is none
RewardList SumOfRewards(const std::vector<int>& ids, const std::vector<int>& counts);
bool AreRewards(const std::vector<int>& ids, const std::vector<int>& counts);   // not empty, all in the tables, all amounts above 0

// The coins of world n are the reward 200 + n, "coin_n"; 200 and "coin" alone stand for those of the highest unlocked world.
int GetMaxWorldCoin();
std::string GetMaxWorldCoinName();

// -- What they are
bool IsDressReward(const RewardsConfig& reward);     // clothes
std::string ParseItemDesc(const RewardsConfig* reward);   // its description, or its name if it has none, in the player's language
std::string GetRewardImage(int rewardId);            // for Image::SetSprite
std::string GetRewardNumText(int rewardId, int count);   // unlimited energy is a time
std::string GetInfinityEnergyNumText(int seconds);   // "45s", "1.5m", "2h"

}  // namespace CommonUtils
