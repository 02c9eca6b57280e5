#include "game/config/Rewards.h"

#include "engine/core/Log.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/Capped.h"
#include "game/core/TextUtils.h"

static const RewardsConfig* Find(int rewardId) { return rewardId < 0 ? nullptr : GameConfigManager::Instance().GetReward(rewardId); }

// ---- Lists

// One entry of a list: "5,3" or "5,1,3". False if it is neither, or no such reward exists.
static bool ReadReward(std::string_view text, RewardList& rewards) {
    std::vector<int> numbers;
    for (std::string_view field : Split(text, ',')) {
        std::optional<int> number = ParseNumber<int>(field);
        if (!number) return false;
        numbers.push_back(*number);
    }
    if (numbers.size() != 2 && numbers.size() != 3) return false;
    const RewardsConfig* reward = GameConfigManager::Instance().GetReward(numbers[0]);
    if (!reward) return false;
    rewards[reward->Id] = std::min(numbers[1], numbers.back());
    return true;
}

RewardList CommonUtils::RewardStringToData(std::string_view text) {
    RewardList rewards;
    for (std::string_view entry : Split(text, '#'))
        if (!entry.empty() && !ReadReward(entry, rewards)) Log::Warning("Not a reward: {}", entry);
    return rewards;
}

RewardList CommonUtils::RewardsOf(std::initializer_list<std::pair<int, int>> columns) {
    RewardList rewards;
    for (auto [id, count] : columns)
        if (id != 0 && count > 0) rewards[id] += count;
    return rewards;
}

RewardList CommonUtils::SumOfRewards(const std::vector<int>& ids, const std::vector<int>& counts) {
    RewardList rewards;
    for (size_t i = 0; i < std::min(ids.size(), counts.size()); ++i) rewards[ids[i]] = CappedSum(rewards[ids[i]], counts[i]);
    return rewards;
}

bool CommonUtils::AreRewards(const std::vector<int>& ids, const std::vector<int>& counts) {
    return !ids.empty() && ids.size() == counts.size() && std::ranges::all_of(ids, Find) &&
           std::ranges::all_of(counts, [](int count) { return count > 0; });
}

int CommonUtils::GetMaxWorldCoin() { return 200 + WorldConfigManager::Instance().WorldIdMax(); }

std::string CommonUtils::GetMaxWorldCoinName() { return "coin_" + std::to_string(WorldConfigManager::Instance().WorldIdMax()); }

// ---- What they are

bool CommonUtils::IsDressReward(const RewardsConfig& reward) {
    return reward.Type == RewardType::DressPart || reward.Type == RewardType::DressSuit;
}

std::string CommonUtils::ParseItemDesc(const RewardsConfig* reward) {
    if (!reward) return "";
    if (reward->ItemDescription.empty()) return Text(reward->ItemName);
    if (reward->BoostId != BoostTypeEnum::E_Skates) return Text(reward->ItemDescription);
    return Text(reward->ItemDescription, GameConfigManager::Instance().GlobalConfig.PlayerSkatesTime);
}

std::string CommonUtils::GetRewardImage(int rewardId) {
    const RewardsConfig* reward = Find(rewardId);
    return reward && !reward->Image.empty() ? reward->AtlasPath + ":" + reward->Image : "";
}

std::string CommonUtils::GetRewardNumText(int rewardId, int count) {
    return RewardsConfig::IsType(rewardId, RewardType::EnergyUnlimited) ? GetInfinityEnergyNumText(count) : Utils::FormatNumber(count);
}

std::string CommonUtils::GetInfinityEnergyNumText(int seconds) {
    if (seconds < 60) return std::to_string(seconds) + "s";
    bool hours = seconds >= 3600;
    float amount = static_cast<float>(seconds) / (hours ? 3600.0f : 60.0f);
    return Utils::FormatNumber(amount, "0.##") +
           Text(hours ? "&key.UI_common_time_h" : "&key.UI_common_time_m");
}
