#include "game/economy/Arriving.h"

#include "engine/core/Clock.h"
#include "engine/core/PerRun.h"
#include "engine/motion/Ease.h"
#include "game/config/GameConfigManager.h"
#include "game/core/Capped.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/RewardUtils.h"

#include <map>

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

Counting CountedBalance(int rewardId) {
    struct Count {
        Counting now;
        int from = 0, to = 0;
        double since = 0;
        int64_t frame = -2;                          // when a counter last asked
    };
    static PerRun<std::map<int, Count>> counts;
    constexpr double seconds = 0.5;
    const Clock& clock = Clock::Instance();
    auto& [now, from, to, since, frame] = (*counts)[rewardId];
    const int64_t last = std::exchange(frame, clock.Frame());
    if (last == frame) return now;
    const int balance = ShownBalance(rewardId);
    if (last + 1 < frame) now.Number = from = to = balance;   // the first counter in a while has nothing to catch up with
    const bool begins = balance > to;
    if (balance != to) {
        from = std::min(now.Number, balance);
        to = balance;
        since = clock.Time();
    }
    const auto part = static_cast<float>(std::min((clock.Time() - since) / seconds, 1.0));
    const int number = from + static_cast<int>(std::lround((to - from) * double{Eased(Ease::OutQuad, part)}));
    return now = {number, begins, now.Number < to && number == to};
}

std::string ShownEnergy() {
    if (ShownBalance(EndlessEnergyReward) > 0) return "∞";
    return fmt::format("{}/{}", ShownBalance(EnergyReward), EnergyModel::Instance().MaxEnergy());
}
