// Tables name the level that opens a feature; these functions say whether the player has come that far. Players leave the first restaurant
// after ten levels, so for a level of that one, only the number of won levels counts, in all restaurants together. A level of a later
// restaurant must be reached itself.
#pragma once

namespace CommonUtils {

bool IsOpenFrom(int levelId);    // the player may play this level
bool IsOpenAfter(int levelId);   // the player has won this level

}  // namespace CommonUtils
