/*
 * Grants and deducts nothing, and ItemEnough is false even when the amount asked for is 0.
 */
#include "game/economy/RewardUtils.h"

namespace CommonUtils {

void AddReward(int, int, const ItemChangeReasonArgs&, bool, bool) {}

bool ItemEnough(int, int) { return false; }

void CostItem(int, int, const ItemChangeReasonArgs&) {}

std::string GetRewardImage(int) { return {}; }

std::string GetCurWorldCoinImage() { return {}; }

// A count of 1500 becomes the text 1500, with no separator or shortening; the item id plays no
// part.
std::string GetRewardNumText(int, int count) { return std::to_string(count); }

void SetRewardIconAndCount(Image&, Label*, int, int) {}

}  // namespace CommonUtils
