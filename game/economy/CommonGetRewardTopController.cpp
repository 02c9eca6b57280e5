#include "game/economy/CommonGetRewardTopController.h"

#include "engine/core/Clock.h"
#include "engine/core/Scene.h"
#include "engine/motion/Tween.h"
#include "game/config/GameConfigManager.h"
#include "game/core/DelayUtils.h"
#include "game/core/OwnedBy.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/TopUIController.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"

CommonGetRewardTopController* CommonGetRewardTopController::Create(Node& root, bool whole) {
    TopUIController* bar = root.ActiveInTree() ? TopUIController::Create(root, {}) : nullptr;
    if (!bar) return nullptr;
    bar->BecomeShow();
    Node& place = bar->Owner();
    place.SetScale(CommonUtils::GetUISizeScale() * (whole ? 1 : 0.7f));
    if (whole) {
        bar->SetCoin(CommonUtils::GetMaxWorldCoin());
    } else {                                         // in the corner, where it doesn't cover a panel's title
        bar->SetDiamondUIActive(false);
        bar->SetCoinUIActive(false);
        bar->SetBanknoteUIActive(false);
        place.SetAnchors({1, 1}, {1, 1});
        place.SetPivot({1, 0.5f});
        place.SetAnchored({-24, -38});
    }
    auto& show = place.Add<CommonGetRewardTopController>();
    show.bar = bar;
    show.isWhole = show.showsMoney = whole;
    return &show;
}

void CommonGetRewardTopController::Open(const std::vector<RewardFlight>& flights, Node& root, std::function<void()> done, bool whole) {
    if (root.GetBelow<CommonGetRewardTopController>()) return;
    CommonGetRewardTopController* show = Create(root, whole);
    if (!show) {
        if (done) UIManager::Instance().Run(CommonUtils::DelayFrameWork(1, OwnedBy(root, std::move(done))));
        return;
    }
    for (const RewardFlight& flight : flights) show->Add(flight);
    show->actions.push_back(std::move(done));
    show->Run(show->Play());
}

void CommonGetRewardTopController::Join(const std::vector<RewardFlight>& flights, std::function<void()> done, bool whole) {
    Node& air = UIRoot::Instance().UIEffect();
    auto* existing = air.GetBelow<CommonGetRewardTopController>();
    if (!existing) return Open(flights, air, std::move(done), whole);
    for (const RewardFlight& flight : flights) existing->Add(flight);
    existing->actions.push_back(std::move(done));
}

bool CommonGetRewardTopController::ShowsCountersOnTop() {
    auto* existing = UIRoot::Instance().UIEffect().GetBelow<CommonGetRewardTopController>();
    return existing && !existing->isOut && (existing->showsMoney || existing->showsEnergy);
}

// The window below may close and uncover another bar. The lobby has its shop in the corner, so there its own bar takes over once the last
// icon has landed. It lacks only other worlds' coins.
void CommonGetRewardTopController::LateStep() {
    TopUIController* lobby = TopUIController::InsUi();
    bool landed = waiting.empty() && flying.empty() && EffectManager::Instance().SecondsInFlight() <= 0 && !isAbroad;
    if (!isWhole && landed && lobby && TopUIController::Visible() == lobby) End();
}

void CommonGetRewardTopController::Add(RewardFlight flight) {
    const RewardsConfig* reward = GameConfigManager::Instance().GetReward(flight.ID);
    if (!reward) return;
    if (flight.Kept.Empty()) flight.Kept = Arriving(flight.ID, flight.AddCount);
    waiting.push_back(std::move(flight));
    showsMoney = showsMoney || reward->Type == RewardType::Coin || reward->Type == RewardType::Bill || reward->Type == RewardType::Diamond;
    showsEnergy = showsEnergy || reward->Type == RewardType::Energy || reward->Type == RewardType::EnergyUnlimited;
    if (showsMoney) showsEnergy = false;                    // beside money, it would cover the shop's tabs
    if (reward->Type == RewardType::Coin) {
        bar->SetCoin(reward->Id);
        bar->SetCoinUIActive(true);
        isAbroad = reward->Id != CommonUtils::GetCurWorldCoin();
    } else if (reward->Type == RewardType::Bill) bar->SetBanknoteUIActive(true);
    else if (reward->Type == RewardType::Diamond) bar->SetDiamondUIActive(true);
    bar->SetEnergyUIActive(showsEnergy);
}

// 0.2 s until the rewards fly, 0.8 s in the air, 0.5 s of counting, 0.3 s to read the result, and 0.5 s for the bar to leave. What joins
// them in between flies at once.
Routine CommonGetRewardTopController::Play() {
    const Vec2 place = Owner().Local();
    Tween leaving;
    do {
        leaving.Kill();                                     // the bar may have been leaving when more rewards joined
        Owner().SetLocal(place);
        isOut = false;
        co_await Seconds(0.2f);
        for (double read = 0; !waiting.empty() || !flying.empty() || Clock::Instance().Time() < read;) {
            if (Land()) read = Clock::Instance().Time() + 0.8;
            co_await NextFrame();
        }
        leaving = Tween::Move(Owner(), place + Vec2{0, 100}, 0.5f);
        co_await Seconds(0.2f);
        isOut = true;
        co_await Seconds(0.3f);
    } while (!waiting.empty());
    End();
}

bool CommonGetRewardTopController::Land() {
    const double now = Clock::Instance().Time();
    for (const RewardFlight& flight : std::exchange(waiting, {})) {
        Fly(flight);
        flying.emplace_back(now + 0.8, flight);
    }
    return std::erase_if(flying, [now](const auto& each) { return each.first <= now; }) > 0;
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
        case RewardType::Energy:
        case RewardType::EnergyUnlimited:
            return effects.FlyOther(reward->Id, flight.SrcPos, to, 0.8f, isWhole && reward->Type == RewardType::Energy ? flight.AddCount : 1);
        default: effects.FlyOther(reward->Id, flight.SrcPos, to, 0.8f, flight.AddCount);
    }
}

// If the bar is hidden or its window closes, those who wait for the rewards to land are called at once.
void CommonGetRewardTopController::OnDisabled() {
    if (!actions.empty() && !Scene::Instance().Ending()) End();
}

void CommonGetRewardTopController::End() {
    std::vector<std::function<void()>> done = std::exchange(actions, {});
    Owner().Destroy();
    for (auto& action : done)
        if (action) action();
}
