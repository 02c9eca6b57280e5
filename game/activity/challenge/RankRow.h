// One place of a ranking, in the kit's RankRow: its medal or number, who has it, and what it pays. Heads and the picture beside the
// score are the caller's.
#pragma once

#include "game/economy/RewardUtils.h"
#include "views/RankRowView.h"

#include <cstdint>

void ShowRank(RankRowView& row, int place, const std::string& name, int64_t score, const RewardList& rewards, bool own);
