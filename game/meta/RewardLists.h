// Rewards as tables write them for bonuses: their ids in one text, how many of each in another.
#pragma once

#include "game/economy/RewardUtils.h"

#include <optional>

// Equal ids are added up. If the texts do not match or are unreadable, logs that and returns none, rather than half of the rewards.
std::optional<RewardList> ReadRewards(std::string_view ids, std::string_view counts, char separator);

void GiveRewards(const RewardList& rewards, const ItemChangeReasonArgs& reason);
