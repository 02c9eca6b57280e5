// What the game knows about rewards beyond their rows: everything that can be won, claimed or bought, by the Id of its row.
#pragma once

#include "engine/data/OrderedMap.h"

#include <string>
#include <string_view>

class Image;
class Label;
struct ItemChangeReasonArgs;

using RewardList = OrderedMap<int, int>;   // by reward: how many, in the order in which they are shown

namespace CommonUtils {

// -- Giving and taking. `isIpa`: it was bought for money. `raiseEvent`: the currency bars show it at once.
void AddReward(int rewardId, int count, const ItemChangeReasonArgs& reason, bool isIpa = false, bool raiseEvent = true);
bool ItemEnough(int rewardId, int count);
void CostItem(int rewardId, int count, const ItemChangeReasonArgs& reason);

// -- Lists. "201,50#5,3" is 50 coins of the first world and 3 of reward 5; of two numbers the lower one counts.
RewardList RewardStringToData(std::string_view text);
RewardList RewardDoubleListToDictionary(const std::vector<int>& ids, const std::vector<int>& counts);

// The coins of world n are the reward 200 + n, "coin_n"; 200 and "coin" alone stand for those of the highest unlocked world.
int GetCurWorldCoin();                               // of the world that the player is in
int GetMaxWorldCoin();
std::string GetMaxWorldCoinName();

// -- How they look. Pictures are for Image::SetSprite.
std::string GetRewardImage(int rewardId);
std::string GetCurWorldCoinImage();
std::string GetRewardNumText(int rewardId, int count);   // unlimited energy is a time
std::string GetInfinityEnergyNumText(int seconds);   // "45s", "1.5m", "2h"
void SetRewardIconAndCount(Image& icon, Label* count, int rewardId, int number);

}  // namespace CommonUtils
