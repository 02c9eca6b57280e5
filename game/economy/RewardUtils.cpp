#include "game/economy/RewardUtils.h"

#include "game/boot/ClientMgr.h"
#include "game/boot/LocalizationManager.h"

int CommonUtils::GetMaxWorldCoin() { return 200 + ClientMgr::Instance().WorldIdMax(); }

std::string CommonUtils::GetMaxWorldCoinName() { return "coin_" + std::to_string(ClientMgr::Instance().WorldIdMax()); }

std::string CommonUtils::GetInfinityEnergyNumText(int seconds) {
    if (seconds < 60) return std::to_string(seconds) + "s";
    bool hours = seconds >= 3600;
    float amount = static_cast<float>(seconds) / (hours ? 3600.0f : 60.0f);
    return Format("{0:0.##}", amount) +
           LocalizationManager::Instance().GetLocalizedString(hours ? "&key.UI_common_time_h" : "&key.UI_common_time_m");
}
