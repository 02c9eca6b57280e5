// The windows of the race for smiles. Functions that return a bool say whether one has opened.
#pragma once

#include <functional>
#include <string>

class LevelCollection;

namespace CollectChallengeWindows {

void OpenRanking();                                  // and then the boxes that the player hasn't seen open yet
bool OpenLastBoxes();                                // those not seen before the race ended
void Explain();
bool ShowPrize();                                    // after the race, once
std::string BoxOf(int rank);                         // the picture of its prize
bool Warn(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed);

}  // namespace CollectChallengeWindows
