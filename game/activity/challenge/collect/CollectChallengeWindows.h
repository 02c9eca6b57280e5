// The windows of the race for smiles. Truths tell whether one has opened.
#pragma once

#include <functional>

class LevelCollection;

namespace CollectChallengeWindows {

void OpenRanking();                                  // and the boxes that the player has not seen open yet
bool OpenLastBoxes();                                // it ended before he came for them
void Explain();
bool TellPrize();                                    // when the race is over, once
bool Warn(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed);

}  // namespace CollectChallengeWindows
