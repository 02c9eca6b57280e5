#include "game/economy/CommonGetRewardTopController.h"

#include "engine/core/Scene.h"
#include "engine/motion/Tween.h"
#include "game/config/GameConfigManager.h"
#include "game/core/DelayUtils.h"
#include "game/core/OwnedBy.h"
#include "game/economy/CoinModel.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/TopUIController.h"
#include "game/ui/windows/UIManager.h"

void CommonGetRewardTopController::Open(const std::vector<RewardFlight>& flights, Node& root, std::function<void()> done) {
    if (root.GetBelow<CommonGetRewardTopController>()) return;
    TopUIController* bar = root.ActiveInTree() ? TopUIController::Create(root, {}) : nullptr;
    if (!bar) {
        if (done) UIManager::Instance().Run(CommonUtils::DelayFrameWork(1, OwnedBy(root, std::move(done))));
        return;
    }
    bar->BecomeShow();
    auto& show = bar->Owner().Add<CommonGetRewardTopController>();
    show.bar = bar;
    show.mAction = std::move(done);
    show.Run(show.Play(flights));
}

// 0.2 s until they fly, 0.8 s in the air, 0.5 s of counting, and 0.5 s for the bar to leave.
Routine CommonGetRewardTopController::Play(std::vector<RewardFlight> flights) {
    RewardList added;
    for (const RewardFlight& flight : flights) added[flight.ID] += flight.AddCount;
    auto count = [&](bool before, float seconds) {
        int coins = CoinModel::Instance().CoinNumberByCoinId(CommonUtils::GetMaxWorldCoin());
        bar->SetCoin(CommonUtils::GetMaxWorldCoin());
        bar->Count(RewardType::Coin, coins, coins, 0);
        for (auto& [id, amount] : added) {
            const RewardsConfig* reward = GameConfigManager::Instance().GetReward(id);
            if (!reward) continue;
            int now = 0, start = std::max(0, CommonUtils::ItemDifference(id, amount, now));
            if (reward->Type == RewardType::Coin) bar->SetCoin(id);
            bar->Count(reward->Type, start, before ? start : now, seconds);
        }
    };
    count(true, 0);
    co_await Seconds(0.2f);
    for (const RewardFlight& flight : flights) Fly(flight);
    co_await Seconds(0.8f);
    count(false, 0.5f);
    co_await Seconds(0.8f);
    Tween::Move(Owner(), Owner().Local() + Vec2{0, 100}, 0.5f);
    co_await Seconds(0.5f);
    std::function<void()> done = std::exchange(mAction, {});
    TopUIController::ShowBalances();
    Owner().Destroy();
    if (done) done();
}

void CommonGetRewardTopController::Fly(const RewardFlight& flight) {
    const RewardsConfig* reward = GameConfigManager::Instance().GetReward(flight.ID);
    if (!reward) return;
    EffectManager& effects = EffectManager::Instance();
    Vec2 to = bar->IconPosition(reward->Type);
    switch (reward->Type) {
        case RewardType::Diamond: return effects.FlyDiamonds(flight.SrcPos, to, 0.8f, flight.AddCount);
        case RewardType::Coin: return effects.FlyCoins(flight.SrcPos, to, 0.8f, flight.AddCount, {}, reward->Id);
        case RewardType::Bill: return effects.FlyBill(flight.SrcPos, to, 0.8f, flight.AddCount);
        default: effects.FlyOther(reward->Id, flight.SrcPos, to, 0.8f, flight.AddCount);
    }
}

void CommonGetRewardTopController::OnDisabled() {
    std::function<void()> done = std::exchange(mAction, {});
    if (!done || Scene::Instance().Ending()) return;
    Owner().Destroy();
    done();
}
