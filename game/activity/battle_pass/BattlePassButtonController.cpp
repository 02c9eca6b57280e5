// The lobby's button for the pass. Coins from the last level fly to it.
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/battle_pass/BattlePassMainUIController.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/EffectManager.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/MainUIController.h"
#include "game/save/StoragePasses.h"
#include "game/schedule/ActivityButton.h"
#include "game/ui/UiUtils.h"
#include "views/BattlePassButtonView.h"

namespace {

class BattlePassButtonController : public ActivityButtonOf<BattlePassButtonView> {
public:
    static bool Shown() {
        return Pass().IsOngoing() && (Pass().state() == ActivityEntity::State::Running || Pass().hasUnclaimedReward());
    }

private:
    void PrivateAwake() override {
        view.Button->OnClick([] { BattlePassMainUIController::Open(); });
        Keep(EventDispatcher::Listen([this](const EventBattlePassCoinsFly& coins) { ShowAdded(coins.count); }));
    }
    void Refresh() override {
        view.TimeText->SetText(Pass().GetStateLastTimeString());
        view.ReminderTransform->SetActive(Pass().hasUnclaimedReward());
        // The player should see the coins fly, and before the chain has run, a window may open next.
        if (!Owner().ActiveInTree() || !CheckChainModel::IsLobbyFree() || !CheckChainModel::Instance().IsResting()) return;
        const int won = Pass().TakeWonCoins();
        if (won <= 0) return;
        UpdateCheckManager::Instance().AddUpdateTime(1.5f);   // the restaurant's news would cover them, too
        EffectManager::Instance().FlyBattlePassCoins(MainUIController::Instance()->Owner().World(), 0.8f, won, &Owner());
    }
    void ShowAdded(int count) {
        view.AddedText->SetText("+" + std::to_string(count));
        view.AddedTransform->SetActive(true);
        CommonUtils::DoScale(Owner());
        Tween::After(1.5f, [this] { view.AddedTransform->SetActive(false); }).On(*this);
    }
    bool TryShowGuide() override {
        if (Pass().state() != ActivityEntity::State::Running || !Pass().storage()->IsOpenedLoginUI) return false;   // first the poster
        WorldGuideData guide;
        guide.step = GuideStepEnum::E_BattlePassEntrance;
        guide.target = Owner();
        guide.tutorialId = 61001;
        guide.radiusScale = 0.65f;
        guide.callback = [] { BattlePassMainUIController::Open(); };
        return WorldGuideManager::Instance().TryShowGuide(guide);
    }
};
ACTIVITY_BUTTON(BattlePassButtonController, 9, "BattlePass/BattlePassButton")

}  // namespace
