/*
 * Reads rewards from two parallel texts and books reward lists into the save. One bad pair ends
 * the loop and drops the whole result.
 */
#include "game/meta/RewardLists.h"

#include "engine/core/Log.h"
#include "game/config/GameConfigManager.h"
#include "game/core/Capped.h"
#include "game/core/TextUtils.h"
#include "game/save/StorageManager.h"

std::optional<RewardList> ReadRewards(std::string_view ids, std::string_view counts, char separator) {
    std::vector<std::string_view> which = Split(ids, separator), many = Split(counts, separator);
    RewardList rewards;
    bool good = which.size() == many.size();
    for (size_t i = 0; good && i < which.size(); ++i) {
        int id = CommonUtils::StringToInt(which[i]), count = CommonUtils::StringToInt(many[i]);
        // Id 200 passes without a row in the rewards table. A count of 0 or less makes the whole
        // list invalid.
        good = count > 0 && (id == 200 || GameConfigManager::Instance().GetReward(id));
        // Ids 7,7 with counts 2,3 become a single entry of 5 for id 7.
        if (good) rewards[id] = CappedSum(rewards[id], count);
    }
    if (good) return rewards;
    Log::Error("Rewards \"{}\" with the counts \"{}\" cannot be read", ids, counts);
    return std::nullopt;
}

void GiveRewards(const RewardList& rewards, const ItemChangeReasonArgs& reason) {
    CommonUtils::AddRewards(rewards, reason);
    StorageManager::Instance().SaveToLocal();
}
