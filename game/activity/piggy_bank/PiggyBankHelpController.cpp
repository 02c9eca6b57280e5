#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/framework/UIActivityWindow.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "views/PiggyBankHelpView.h"

namespace {

// How it works. A tap anywhere closes it.
class PiggyBankHelpController : public UIActivityWindow<PiggyBankActivityModel, PiggyBankHelpView> {
    void PrivateAwake() override {
        view.Button->OnClick([this] { Close(); });
        Tween::Every(1, [this] { view.TimeText->SetText(activity().GetActivityLeftTimeString()); }).On(*this);
    }
};
WINDOW(PiggyBankHelpController, "PiggyBank/PiggyBankHelp")

}  // namespace
