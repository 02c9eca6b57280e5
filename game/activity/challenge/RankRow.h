// One place of a ranking, in the kit's RankRow: its medal or number, who has it, and what it pays. Heads and the picture beside the
// score are the caller's.
#pragma once

#include "game/economy/RewardUtils.h"
#include "views/RankRowView.h"

#include <cstdint>

class LongList;

void ShowRank(RankRowView& row, int place, const std::string& name, int64_t score, const RewardList& rewards, bool own);
std::string OwnName();                               // in his network; who is in none is called by his number
// The player's own row never leaves the view: while his place in the list is out of sight, `row` stands at that edge of its parent,
// which lies over the list. `own` counts from 0; -1 = he has no place.
void PinOwnRow(Node& row, const LongList& list, int own);
