#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "game/activity/piggy_bank/PiggyBankLeadController.h"
#include "game/activity/piggy_bank/PiggyBankTables.h"
#include "game/config/Text.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/services/OpsEvent.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "views/PiggyBankWarningView.h"

namespace {

// The last chance to open a bank whose time is over.
class PiggyBankWarningController : public UIActivityWindow<PiggyBankActivityModel, PiggyBankWarningView> {
    void PrivateAwake() override {
        isPlayDefaultCloseAudio = false;
        const PiggyBankActivityConfig* bank = activity().GetConfig();
        view.TalkText->SetTerm(bank && bank->IsTimeoutClear ? "UI_piggybank_finalchance" : "UI_piggybank_finalchance1");
        view.PriceText->SetText(activity().GetCurrentPrice());
        view.BuyButtonButton->OnClick([] {
            activity().Report(OpsEventAction::QuitNo);
            activity().Report(OpsEventAction::Play);     // as the main window's button does
            activity().Purchase();
        });
        view.CancelButtonButton->OnClick([this] { GiveUp(); });
        activity().Report(OpsEventAction::QuitPopup);
    }

    // After the activity, giving up the bank ends it for good, so the player is asked twice.
    void GiveUp() {
        activity().Report(OpsEventAction::QuitYes);
        const PiggyBankActivityConfig* bank = activity().GetConfig();
        bool empties = activity().IsActivityOpened() && bank && bank->IsTimeoutClear;
        if (activity().IsActivityOpened()) activity().RefreshNowPiggyBank();
        else if (!std::exchange(warned, true)) return PiggyBankLeadController::Open(PiggyBankLeadType::EndWarning, *this);
        else activity().CheckActivityEndTimeOut();
        bool over = warned;
        CloseWindowWithinUIMgr();
        UIManager::Instance().CloseWindow("PiggyBank/PiggyBankMainUI");
        if (over) PiggyBankLeadController::Open(PiggyBankLeadType::EndActivity, activity());
        if (!empties) return;
        const char* left = activity().GetRewardDiamondNumber() > 0 ? "UI_piggybank_dump" : "UI_piggybank_dump1";
        NoticeController::Open(activity(), {.DescString = Text(left), .OKButtonText = Text("UI_piggybank_regret")});
    }
    bool warned = false;
};
WINDOW(PiggyBankWarningController, "PiggyBank/PiggyBankWarning")

}  // namespace
