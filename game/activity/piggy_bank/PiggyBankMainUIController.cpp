/*
 * Shows the current bank's content, sells it, and settles what happens when its time has run out.
 * Open makes sure that there is data, then Show draws the amount and has a new bank introduced;
 * Grow animates the gift afterwards. ShowAmount sets the whole window for an amount, ShowFill only
 * the number and the bar. Close is more than closing: once the bank's time is over, it warns, ends
 * the activity for the player or restarts the bank.
 */
#include "game/activity/piggy_bank/PiggyBankMainUIController.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/piggy_bank/PiggyBankLeadController.h"
#include "game/activity/piggy_bank/PiggyBankTables.h"
#include "game/config/Text.h"
#include "game/core/Ratio.h"
#include "game/lobby/MainUIController.h"
#include "game/save/StoragePasses.h"
#include "game/services/OpsEvent.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"

WINDOW(PiggyBankMainUIController, "PiggyBank/PiggyBankMainUI")

PiggyBankMainUIController* PiggyBankMainUIController::Open() {
    // Besides keeping the window shut when there is no bank, this creates the data of a new one,
    // which Show dereferences unchecked.
    if (!activity().GetOneData()) return nullptr;
    return UIManager::Instance().OpenWindow<PiggyBankMainUIController>("PiggyBank/PiggyBankMainUI", UIWindowType::PopupTip,
                                                                       [](PiggyBankMainUIController& window) {
                                                                           // Reported before Show, so the content sent doesn't
                                                                           // include the gift that Show may add.
                                                                           activity().Report(OpsEventAction::PopMain);
                                                                           window.Show();
                                                                       });
}

void PiggyBankMainUIController::PrivateAwake() {
    view.BuyButtonButton->OnClick([] {
        activity().Report(OpsEventAction::Play);
        activity().Purchase();
    });
    view.CanNotBuyButtonButton->OnClick([this] { ShowMissingDiamonds(); });
    view.PiggyBankButtonButton->OnClick([] { Sound::Instance().PlayEffect("sfx_piggybank_shake"); });
    view.PromptButtonButton->OnClick([] {
        activity().Report(OpsEventAction::PopHelp);
        UIManager::Instance().OpenWindow("PiggyBank/PiggyBankHelp", UIWindowType::PopupTip);
    });
    // The time left for the whole activity; 0 if this bank's own time is over.
    auto left = [] { return activity().GetOneDataEndTime() > 0 ? activity().GetActivityLeftTime() : 0; };
    CommonUtils::CountDown(*view.TimeText, left, {}, CommonUtils::DownToZero);
}

// Pip introduces a new bank, whose first diamonds are in it already.
void PiggyBankMainUIController::Show() {
    const StorageCookPiggyBankOneData& data = *activity().GetOneData();
    // `data` refers to the save itself, which GiveFreeDiamond changes, so the old amount is copied
    // first. `isNew` likewise has to be read before that call sets its flag. With 10 diamonds from
    // levels and a gift of 20, the window shows 10 while Pip talks and then grows to 30.
    int before = data.DiamondData;
    bool isNew = !data.OldManOpenState && activity().GetOneDataEndTime() > 0;
    bool hasGift = isNew && activity().GiveFreeDiamond() > 0;   // not if won levels have filled it already
    ShowAmount(before);
    if (isNew) PiggyBankLeadController::Open(PiggyBankLeadType::NewPiggyBank, *this, [this, before] { Grow(before); }, hasGift);
}

void PiggyBankMainUIController::Grow(int from) {
    // Fetched again, because the bank may have changed or gone by the time Pip has finished.
    const StorageCookPiggyBankOneData* data = activity().GetOneData();
    if (!data) return;
    int to = data->DiamondData;
    auto show = [this](float diamonds) { ShowFill(static_cast<int>(diamonds)); };
    // Only number and bar move during the count; ShowAmount at the end switches the buttons and
    // marks to match the final amount.
    Tween::Value(static_cast<float>(from), static_cast<float>(to), 1, show).Ease(Ease::Linear).On(*this).OnComplete([this, to] { ShowAmount(to); });
}

void PiggyBankMainUIController::ShowAmount(int diamonds) {
    const PiggyBankActivityConfig* bank = activity().GetConfig();
    if (!bank) return;
    ShowFill(diamonds);
    // Judged by the amount passed in, not by the save, so that the window can show the state
    // before the gift. At exactly RewardDown the bank can be bought, at exactly RewardUp it is
    // full.
    bool ready = diamonds >= bank->RewardDown, full = diamonds >= bank->RewardUp;
    view.PriceText->SetText(activity().GetCurrentPrice());
    view.CanNotPriceText->SetText(activity().GetCurrentPrice());
    view.LeastText->SetText(std::to_string(bank->RewardDown));
    view.MostText->SetText(std::to_string(bank->RewardUp));
    view.ReadyTransform->SetActive(ready);
    view.LeastText->Owner().SetActive(!ready);
    view.SliderTransform->SetActive(!full);
    view.FullTextMesh->Owner().SetActive(full);
    view.BuyButtonTransform->SetActive(ready);
    view.CanNotBuyButtonTransform->SetActive(!ready);
    view.PiggyBankButtonAnimator->Play(full ? "Disabled" : "Normal");
}

void PiggyBankMainUIController::ShowFill(int diamonds) {
    const PiggyBankActivityConfig* bank = activity().GetConfig();
    if (!bank) return;
    view.DiamondsText->SetText(std::to_string(diamonds));
    // The first half of the bar leads to the first mark.
    int beyond = diamonds - bank->RewardDown;
    // With marks at 100 and 400, 50 diamonds fill a quarter of the bar, 100 half, 250 three
    // quarters and 400 all of it. Each half has its own scale.
    float way = beyond < 0 ? Ratio(diamonds, bank->RewardDown) / 2 : 0.5f + Ratio(beyond, bank->RewardUp - bank->RewardDown) / 2;
    view.SliderSlider->Set(Filled(way));
}

void PiggyBankMainUIController::ShowMissingDiamonds() {
    const PiggyBankActivityConfig* bank = activity().GetConfig();
    if (!bank) return;
    activity().Report(OpsEventAction::Play);
    // With a RewardDown of 100 and 70 inside, the text names 30.
    NoticeController::Open(*this, {.DescString = Text("UI_piggybank_empty", bank->RewardDown - activity().GetOneData()->DiamondData),
                                   .OKCallback =
                                       [this] {
                                           CloseWindowWithinUIMgr();
                                           if (auto* lobby = MainUIController::Instance())
                                               lobby->OnClickStart();
                                       },
                                   .OKButtonText = Text("UI_piggybank_empty_find")});
}

void PiggyBankMainUIController::Close() {
    const PiggyBankActivityConfig* bank = activity().GetConfig();
    // An ordinary close: the bank still has time, there is none, or the window isn't open or is
    // closing already. The calls to UIActivityWindow::Close go past this override, so its
    // questions aren't asked again.
    if (!IsOpen() || IsClosing() || !bank || activity().GetOneDataEndTime() > 0) return UIActivityWindow::Close();
    if (activity().GetRewardDiamondNumber() > 0) {
        // The first attempt opens the warning and leaves this window open; the second one closes
        // it.
        if (std::exchange(asked, true)) return UIActivityWindow::Close();   // undecided: the question comes again
        UIManager::Instance().OpenWindow("PiggyBank/PiggyBankWarning", UIWindowType::PopupTip);
        return;
    }
    // Too little to break open, and the activity is over: the bank is given up. Pip's farewell
    // belongs to the activity, not to this window, which is closing.
    if (!activity().IsActivityOpened()) {
        activity().CheckActivityEndTimeOut();
        UIActivityWindow::Close();
        return PiggyBankLeadController::Open(PiggyBankLeadType::EndActivity, activity());
    }
    auto restart = [this] {
        activity().RefreshNowPiggyBank();
        UIActivityWindow::Close();
    };
    // If the diamonds stay, there is nothing to confirm and the bank's time simply starts again.
    // Otherwise the player is told first, and the bank is emptied down to its starting amount when
    // they press OK.
    if (!bank->IsTimeoutClear) return restart();
    NoticeController::Open(*this, {.DescString = Text("UI_piggybank_dump1"),
                                   .OKCallback = restart,
                                   .OKButtonText = Text("UI_piggybank_regret"),
                                   .HasCloseButton = false});
}
