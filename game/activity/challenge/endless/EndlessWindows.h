// The small windows around the tournament.
#pragma once

#include "game/activity/challenge/endless/EndlessActivityModel.h"

namespace EndlessWindows {

// -- A game
void ChooseBoosts();                                 // and begins it
void OfferGame(std::vector<BoostTypeEnum> boosts);   // for gems, when no free one is left
bool AskToStay(const LevelCollection& level, std::function<void()> goBack, std::function<void()> leave);
void ShowResult();                                   // of the one that has just ended; from there the player comes home

// -- What there is to win
void ShowOpened(const std::vector<int>& boxes, std::function<void()> done);   // the day's bowls, all at once
bool ShowPrize(const EndlessActivityModel::Prize& prize);
void TellPrize();                                    // to who is in the lobby already, as soon as it is free
void ShowRanking(bool isAuto);                       // as the server knows it now

// -- Words
void Invite();                                       // into the tournament
void Explain();
void LetOldManTalk(std::function<void()> done);   // if the old man has something to say today

}  // namespace EndlessWindows
