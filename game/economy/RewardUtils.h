// Functions for rewards: everything that can be won, claimed or bought. Each is named by the Id of its RewardsConfig.
#pragma once

#include "engine/data/OrderedMap.h"

#include <initializer_list>
#include <string>
#include <string_view>

class Image;
class Label;
enum class Item;
struct ItemChangeReasonArgs;
struct RewardsConfig;

using RewardList = OrderedMap<int, int>;   // amounts by reward id, in the order in which they are shown

// Ids that the code uses directly. Each world has its own coins: see CommonUtils::GetCurWorldCoin.
inline constexpr int DiamondReward = 101, EndlessEnergyReward = 302, BillReward = 601;

namespace CommonUtils {

// -- Giving and taking. Always give a reward first and show it afterwards, so that nothing that happens to a window can lose it.
// `isIpa`: it was bought for money. `raiseEvent`: the currency bars show it at once.
void AddReward(int rewardId, int count, const ItemChangeReasonArgs& reason, bool isIpa = false, bool raiseEvent = true);
bool ItemEnough(int rewardId, int count);
int ItemDifference(int rewardId, int count, int& held);   // what is left after taking `count`; below 0: there aren't enough
void CostItem(int rewardId, int count, const ItemChangeReasonArgs& reason);
int GetStartCnt(int rewardId, int count);            // the balance before `count` were added; 0 if it isn't a currency

// -- Lists. "201,50#5,3" is 50 coins of the first world and 3 of reward 5; in "5,1,3" the lower amount counts.
RewardList RewardStringToData(std::string_view text);
RewardList RewardsOf(std::initializer_list<std::pair<int, int>> columns);   // pairs like {Reward1_ID, Reward1_Num}; id 0 is none
RewardList SumOfRewards(const std::vector<int>& ids, const std::vector<int>& counts);
bool AreRewards(const std::vector<int>& ids, const std::vector<int>& counts);   // not empty, all in the tables, all amounts above 0

// The coins of world n are the reward 200 + n, "coin_n"; 200 and "coin" alone stand for those of the highest unlocked world.
int GetCurWorldCoin();                               // of the world where the player is
int GetMaxWorldCoin();
std::string GetMaxWorldCoinName();

// -- What they are
bool IsDressReward(const RewardsConfig& reward);     // clothes
int ConvertedReward(const RewardsConfig& pieces);    // the reward that enough pieces turn into; 0 = none
Item GetBIItemType(int rewardId);                    // for analytics
std::string ParseItemDesc(const RewardsConfig* reward);   // its description, or its name if it has none, in the player's language

// -- How they look. Pictures are for Image::SetSprite.
std::string GetRewardImage(int rewardId);
std::string GetCurWorldCoinImage();
std::string WithCurrentWorldsCoin(const std::string& picture);   // replaces "UICommon:icon_coin" by the current world's coin
std::string GetRewardNumText(int rewardId, int count);   // unlimited energy is a time
std::string GetInfinityEnergyNumText(int seconds);   // "45s", "1.5m", "2h"
// Shows "x10", or "x10-x20" if `most` is higher. Clothes are larger and have no number. An id below 0 is a surprise of the pass.
void SetRewardIconAndCount(Image& icon, Label* count, int rewardId, int number, int most = -1, const std::string& prefix = "x");
// The same, but all coins look like those of the highest unlocked world.
void SetRewardIconAndCountAuto(Image& icon, Label* count, int rewardId, int number, int most = -1, const std::string& prefix = "x");

}  // namespace CommonUtils
