// What the game knows about rewards beyond their rows.
#pragma once

#include <string>

namespace CommonUtils {

// The coins of world n are the reward 200 + n, "coin_n"; 200 and "coin" alone stand for those of the highest unlocked world.
int GetMaxWorldCoin();
std::string GetMaxWorldCoinName();

std::string GetInfinityEnergyNumText(int seconds);   // "45s", "1.5m", "2h"

}  // namespace CommonUtils
