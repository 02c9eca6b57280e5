// Whether a feature is open, which its table ties to a level. Players leave the first restaurant after ten levels, so for a level of that
// one, only the number of won levels counts, in all restaurants together. A level of a later restaurant must be reached itself.
#pragma once

namespace CommonUtils {

bool IsOpenFrom(int levelId);    // the player may play this level
bool IsOpenAfter(int levelId);   // the player has won this level

}  // namespace CommonUtils
