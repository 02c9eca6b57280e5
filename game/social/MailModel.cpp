#include "game/social/MailModel.h"

#include "game/config/GameConfigManager.h"
#include "game/economy/RewardUtils.h"
#include "game/services/ItemChange.h"

int MailModel::ParseRewardId(const std::string& rewardName) const {
    const RewardsConfig* reward = GameConfigManager::Instance().GetRewardByName(rewardName);
    return reward ? reward->Id : -1;
}

int MailModel::ParseRewardId(int id) const {
    const RewardsConfig* reward = GameConfigManager::Instance().GetReward(id);
    return reward ? reward->Id : -1;
}

std::string MailModel::ParseRewardNumText(int rewardId, int count) const {
    return RewardsConfig::ParseRewardNumText(GameConfigManager::Instance().GetReward(rewardId), count);
}

void MailModel::AddReward(int rewardId, int count, const std::string& title) {
    if (const RewardsConfig* reward = GameConfigManager::Instance().GetReward(rewardId))
        CommonUtils::AddReward(reward->Id, count, {ItemChangeReason::Mail, title});
}
