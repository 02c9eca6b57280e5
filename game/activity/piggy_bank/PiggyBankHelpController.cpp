#include "engine/ui/Controls.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/ui/UiUtils.h"
#include "views/PiggyBankHelpView.h"

namespace {

// Explains the piggy bank. A tap anywhere closes it.
class PiggyBankHelpController : public UIActivityWindow<PiggyBankActivityModel, PiggyBankHelpView> {
    void PrivateAwake() override {
        view.Button->OnClick([this] { Close(); });
        view.Button->IgnoreClicks();                 // a double tap doesn't close it again
        CommonUtils::CountDown(*view.TimeText, [] { return activity().GetActivityLeftTime(); }, {}, CommonUtils::DownToZero);
    }
};
WINDOW(PiggyBankHelpController, "PiggyBank/PiggyBankHelp")

}  // namespace
