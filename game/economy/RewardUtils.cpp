#include "game/economy/RewardUtils.h"

#include "engine/core/Log.h"
#include "game/boot/ClientMgr.h"
#include "game/boot/LocalizationManager.h"
#include "game/core/TextUtils.h"

// "5,3" or "5,1,3"; false when it is neither.
static bool ReadReward(std::string_view text, RewardList& rewards) {
    std::vector<int> numbers;
    for (std::string_view field : Split(text, ',')) {
        std::optional<int> number = ParseNumber<int>(field);
        if (!number) return false;
        numbers.push_back(*number);
    }
    if (numbers.size() != 2 && numbers.size() != 3) return false;
    rewards[numbers[0]] = std::min(numbers[1], numbers.back());
    return true;
}

RewardList CommonUtils::RewardStringToData(std::string_view text) {
    RewardList rewards;
    for (std::string_view entry : Split(text, '#'))
        if (!entry.empty() && !ReadReward(entry, rewards)) Log::Warning("Not a reward: {}", entry);
    return rewards;
}

RewardList CommonUtils::RewardDoubleListToDictionary(const std::vector<int>& ids, const std::vector<int>& counts) {
    RewardList rewards;
    for (size_t i = 0; i < std::min(ids.size(), counts.size()); ++i) rewards[ids[i]] = counts[i];
    return rewards;
}

int CommonUtils::GetCurWorldCoin() { return 200 + ClientMgr::Instance().CurrWorldId(); }

int CommonUtils::GetMaxWorldCoin() { return 200 + ClientMgr::Instance().WorldIdMax(); }

std::string CommonUtils::GetMaxWorldCoinName() { return "coin_" + std::to_string(ClientMgr::Instance().WorldIdMax()); }

std::string CommonUtils::GetInfinityEnergyNumText(int seconds) {
    if (seconds < 60) return std::to_string(seconds) + "s";
    bool hours = seconds >= 3600;
    float amount = static_cast<float>(seconds) / (hours ? 3600.0f : 60.0f);
    return Format("{0:0.##}", amount) +
           LocalizationManager::Instance().GetLocalizedString(hours ? "&key.UI_common_time_h" : "&key.UI_common_time_m");
}
