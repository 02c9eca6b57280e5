#include "game/economy/Arriving.h"

#include "engine/core/PerRun.h"
#include "game/config/GameConfigManager.h"
#include "game/core/Capped.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/RewardUtils.h"

static PerRun<std::vector<std::weak_ptr<const Arriving::List>>> all;

Arriving::Arriving(List rewards) : kept(std::make_shared<const List>(std::move(rewards))) { all->push_back(kept); }

void Arriving::Forget() { all->clear(); }

int ShownBalance(int rewardId) {
    const GameConfigManager& tables = GameConfigManager::Instance();
    const RewardsConfig* wanted = tables.GetReward(rewardId);       // 200 stands for the highest world's coins
    int arriving = 0, owned = 0;
    std::erase_if(*all, [&](const auto& each) {
        std::shared_ptr<const Arriving::List> rewards = each.lock();
        if (!rewards) return true;
        for (auto [id, count] : *rewards)
            if (id > 0 && tables.GetReward(id) == wanted) arriving = CappedSum(arriving, count);
        return false;
    });
    if (rewardId != EndlessEnergyReward) return std::max(0, CommonUtils::ItemDifference(rewardId, arriving, owned));
    const int64_t seconds = (EnergyModel::Instance().EnergyUnlimitedLeftTime() + 999) / 1000;
    return static_cast<int>(std::clamp<int64_t>(seconds - arriving, 0, INT_MAX));
}

std::string ShownEnergy() {
    if (ShownBalance(EndlessEnergyReward) > 0) return "∞";
    return fmt::format("{}/{}", ShownBalance(EnergyReward), EnergyModel::Instance().MaxEnergy());
}
