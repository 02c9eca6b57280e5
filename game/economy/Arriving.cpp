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
    return std::max(0, CommonUtils::ItemDifference(rewardId, arriving, owned));
}

std::string ShownEnergy() {
    const EnergyModel& energy = EnergyModel::Instance();
    return energy.IsEnergyUnlimited() ? "∞" : fmt::format("{}/{}", ShownBalance(EnergyReward), energy.MaxEnergy());
}
