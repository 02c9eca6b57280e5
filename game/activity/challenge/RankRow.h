// Fills one row of a ranking, the template RankRow: medal or number, name, score, and the box with the prize. The caller sets the head and the
// picture beside the score.
#pragma once

#include "game/economy/RewardUtils.h"
#include "views/RankRowView.h"

#include <cstdint>

class LongList;

// `box`: its picture; without rewards there is none.
void ShowRank(RankRowView& row, int place, const std::string& name, int64_t score, const std::string& box, const RewardList& rewards, bool own);
std::string OwnName();                               // from the social network; without one, "Player.123" in the game's language
// Keeps the player's own row in view: while its place in the list is out of sight, `row` is shown at that edge of its parent, which lies
// over the list. `own`: index in the list; -1: the player has no place, and `row` stays at the lower edge.
void PinOwnRow(Node& row, const LongList& list, int own);
