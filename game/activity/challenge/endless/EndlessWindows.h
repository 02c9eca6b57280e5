// The small windows around the tournament.
#pragma once

#include "game/activity/challenge/endless/EndlessActivityModel.h"

namespace EndlessWindows {

// -- A game
void ChooseBoosts();                                 // and then starts the game
void OfferGame(std::vector<BoostTypeEnum> boosts);   // for gems, if no free one is left
bool AskToStay(const LevelCollection& level, std::function<void()> goBack, std::function<void()> leave);
void ShowResult(LevelCollection& level);             // of the game that has just ended; closing it leads home

// -- What there is to win
void ShowOpenedBowls(const std::vector<int>& boxes, std::function<void()> done);   // these daily bowls, with their rewards
bool ShowPrize(const EndlessActivityModel::Prize& prize);
void ShowPrizeInLobby();                             // shows a prize as soon as the lobby is free
void ShowRanking(bool isAuto);                       // as the server knows it now
std::string BoxOf(int rank);                         // the picture of its prize

// -- Texts
void Invite();                                       // into the tournament
void Explain();
void LetOldManTalk(std::function<void()> done);   // if the old man has something to say today; `done` runs in any case

}  // namespace EndlessWindows
