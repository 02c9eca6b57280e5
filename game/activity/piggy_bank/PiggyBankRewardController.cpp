#include "game/activity/piggy_bank/PiggyBankRewardController.h"

#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIManager.h"

WINDOW(PiggyBankRewardController, "PiggyBank/PiggyBankReward")

PiggyBankRewardController* PiggyBankRewardController::Open(int diamonds) {
    UIManager& windows = UIManager::Instance();
    auto* window = windows.OpenWindow<PiggyBankRewardController>(
        "PiggyBank/PiggyBankReward", UIWindowType::PopupTip, [diamonds](PiggyBankRewardController& opened) {
            opened.diamonds = diamonds;
            opened.kept = Arriving(DiamondReward, diamonds);
            opened.view.AmountText->SetText(std::to_string(diamonds));
        });
    if (window) Sound::Instance().PlayEffect("sfx_piggybank_smash");
    for (const char* below : {"PiggyBank/PiggyBankWarning", "PiggyBank/PiggyBankMainUI"}) windows.CloseWindow(below);
    return window;
}

void PiggyBankRewardController::PrivateAwake() {
    view.RewardButtonButton->OnClick([this] { Close(); });
}

void PiggyBankRewardController::OnCloseWindow(bool) {
    kept = {};
    if (UIManager::Instance().IsChangingScene()) return;
    EffectManager::Instance().FlyReward(DiamondReward, diamonds, view.DiamondTransform->World(), 1.2f);
}
