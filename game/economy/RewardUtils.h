// Gives, takes and shows rewards. `game/config/Rewards.h` says what they are.
#pragma once

#include "game/config/Rewards.h"

class Image;
class Label;
enum class Item;
struct ItemChangeReasonArgs;

namespace CommonUtils {

// -- Giving and taking. Always give a reward first and show it afterwards, so that nothing that happens to a window can lose it.
// `isIpa`: it was bought for money. `raiseEvent`: windows learn that they may offer more now.
void AddReward(int rewardId, int count, const ItemChangeReasonArgs& reason, bool isIpa = false, bool raiseEvent = true);
template <class Rewards>                             // a RewardList or Arriving
void AddRewards(const Rewards& rewards, const ItemChangeReasonArgs& reason) {
    for (const auto& [reward, count] : rewards) AddReward(reward, count, reason);
}
bool ItemEnough(int rewardId, int count);
int ItemDifference(int rewardId, int count, int& held);   // what is left after taking `count`; below 0: too few; 0 if it can't be spent
void CostItem(int rewardId, int count, const ItemChangeReasonArgs& reason);
int GetStartCnt(int rewardId, int count);            // the balance before `count` were added; 0 if it isn't coins, diamonds or banknotes

// -- What they are for this player
int GetCurWorldCoin();                               // the coins of the world where the player is
int ConvertedReward(const RewardsConfig& pieces);    // the reward that enough pieces turn into; 0 = none
Item GetBIItemType(int rewardId);                    // for analytics

// -- How they look. Pictures are for Image::SetSprite.
std::string GetCurWorldCoinImage();
std::string WithCurrentWorldsCoin(const std::string& picture);   // replaces "UICommon:icon_coin" by the current world's coin
// Shows "x10", or "x10-x20" if `most` is higher. Clothes are larger and have no number. An id below 0 is a surprise of the pass.
void SetRewardIconAndCount(Image& icon, Label* count, int rewardId, int number, int most = -1, const std::string& prefix = "x");
// The same, but all coins look like those of the highest unlocked world.
void SetRewardIconAndCountAuto(Image& icon, Label* count, int rewardId, int number, int most = -1, const std::string& prefix = "x");

}  // namespace CommonUtils
