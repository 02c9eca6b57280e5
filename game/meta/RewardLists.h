// Rewards as tables write them for bonuses: their ids in one text, how many of each in another.
#pragma once

#include "game/economy/RewardUtils.h"

#include <optional>

// None, after a log line, when they do not fit together or anything cannot be read: nobody is given half of it. Equal ones are added up.
std::optional<RewardList> ReadRewards(std::string_view ids, std::string_view counts, char separator);

void GiveRewards(const RewardList& rewards, const ItemChangeReasonArgs& reason);
