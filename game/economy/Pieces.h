// Pieces that make something whole when there are enough of them.
#pragma once

struct RewardsConfig;

namespace CommonUtils {

int WholeOf(const RewardsConfig& pieces);            // the reward: of two the first is for him, the second for her; 0 = none

}  // namespace CommonUtils
