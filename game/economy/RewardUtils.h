// What the game knows about rewards beyond their rows: everything that can be won, claimed or bought, by the Id of its row.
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

using RewardList = OrderedMap<int, int>;   // by reward: how many, in the order in which they are shown

// Rows that the code names itself. Coins have one for each world: see CommonUtils::GetCurWorldCoin.
inline constexpr int DiamondReward = 101, EndlessEnergyReward = 302, BillReward = 601;

namespace CommonUtils {

// -- Giving and taking. Who wins, claims or buys something gives it first and shows it then, so nothing that happens to a window
// can lose it. `isIpa`: it was bought for money. `raiseEvent`: the currency bars show it at once.
void AddReward(int rewardId, int count, const ItemChangeReasonArgs& reason, bool isIpa = false, bool raiseEvent = true);
bool ItemEnough(int rewardId, int count);
int ItemDifference(int rewardId, int count, int& held);   // what is left when so many are taken; below 0: they are too few
void CostItem(int rewardId, int count, const ItemChangeReasonArgs& reason);
int GetStartCnt(int rewardId, int count);            // the balance before so many came; 0 for what is no currency

// -- Lists. "201,50#5,3" is 50 coins of the first world and 3 of reward 5; of two numbers the lower one counts.
RewardList RewardStringToData(std::string_view text);
RewardList RewardsOf(std::initializer_list<std::pair<int, int>> columns);   // "Reward1_ID" with "Reward1_Num" and so on; 0 is none
RewardList SumOfRewards(const std::vector<int>& ids, const std::vector<int>& counts);
bool AreRewards(const std::vector<int>& ids, const std::vector<int>& counts);   // some, each in the tables and with an amount above 0

// The coins of world n are the reward 200 + n, "coin_n"; 200 and "coin" alone stand for those of the highest unlocked world.
int GetCurWorldCoin();                               // of the world that the player is in
int GetMaxWorldCoin();
std::string GetMaxWorldCoinName();

// -- What they are
bool IsDressReward(const RewardsConfig& reward);     // clothes
int WholeOf(const RewardsConfig& pieces);            // the reward that enough of them make; 0 = none
Item GetBIItemType(int rewardId);                    // for analytics
std::string ParseItemDesc(const RewardsConfig* reward);   // what it does, or else its name, in the player's language

// -- How they look. Pictures are for Image::SetSprite.
std::string GetRewardImage(int rewardId);
std::string GetCurWorldCoinImage();
std::string WithCoinsOfHere(const std::string& picture);   // "UICommon:icon_coin" is that of the world where the player is
std::string GetRewardNumText(int rewardId, int count);   // unlimited energy is a time
std::string GetInfinityEnergyNumText(int seconds);   // "45s", "1.5m", "2h"
// "x10", or "x10-x20" when it can be up to `most`; clothes are larger and have no number. An id below 0 is a surprise of the pass.
void SetRewardIconAndCount(Image& icon, Label* count, int rewardId, int number, int most = -1, const std::string& prefix = "x");
// The same; coins of any world look like those of the highest one.
void SetRewardIconAndCountAuto(Image& icon, Label* count, int rewardId, int number, int most = -1, const std::string& prefix = "x");

}  // namespace CommonUtils
