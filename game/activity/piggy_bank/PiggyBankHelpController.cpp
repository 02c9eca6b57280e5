#include "engine/ui/Controls.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "game/config/Text.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/ui/UiUtils.h"
#include "views/PiggyBankHelpView.h"

namespace {

// Explains the piggy bank. A tap anywhere closes it.
class PiggyBankHelpController : public UIActivityWindow<PiggyBankActivityModel, PiggyBankHelpView> {
    void PrivateAwake() override {
        view.Button->OnClick([this] { Close(); });
        view.Button->IgnoreClicks();                 // a double tap doesn't close it again
        auto left = [] { return activity().GetActivityLeftTime(); };
        CommonUtils::CountDown(*view.TimeText, left, {}, [](int64_t time) { return CommonUtils::FormatLongToTimeStr(time); });
    }
};
WINDOW(PiggyBankHelpController, "PiggyBank/PiggyBankHelp")

}  // namespace
