#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "game/activity/piggy_bank/PiggyBankMainUIController.h"
#include "game/core/Ratio.h"
#include "game/save/StoragePasses.h"
#include "game/schedule/ActivityButton.h"
#include "game/services/OpsEvent.h"
#include "views/PiggyBankButtonView.h"

namespace {

// The lobby's button for the piggy bank, which shows how full it is.
class PiggyBankButtonController : public ActivityButtonOf<PiggyBankButtonView> {
public:
    static bool Shown() { return PiggyBankActivityModel::Instance().IsShown(); }

private:
    void PrivateAwake() override {
        view.PiggyBankButtonButton->OnClick([] { PiggyBankMainUIController::Open(); });
        const PiggyBankActivityModel& bank = PiggyBankActivityModel::Instance();
        if (bank.IsActivityOpened()) bank.Report(OpsEventAction::ShowIcon);   // not while the last one only waits to be broken open
    }

    // Counts up what has come since the player last saw it.
    void Refresh() override {
        const PiggyBankActivityModel& bank = PiggyBankActivityModel::Instance();
        StorageCookPiggyBankOneData* data = bank.GetOneData();
        if (!data || !Owner().ActiveInTree()) return;    // the counting waits until the player can see it
        bool full = bank.GetIsFull();
        view.ReminderTransform->SetActive(full);
        view.FullTextMesh->Owner().SetActive(full);
        view.SliderTransform->SetActive(!full);
        int shown = data->LastDiamondData, now = data->DiamondData;
        data->LastDiamondData = now;
        auto show = [this, most = bank.GetRewardUp()](float diamonds) {
            view.AmountText->SetText(fmt::format("{}/{}", static_cast<int>(diamonds), most));
            view.SliderSlider->Set(Filled(Ratio(diamonds, most)));
        };
        if (shown < now) {
            counting.Kill();
            counting = Tween::Value(static_cast<float>(shown), static_cast<float>(now), 1, show).Ease(Ease::Linear).On(*this);
        } else if (!counting.Alive()) {
            show(static_cast<float>(now));
        }
    }

    Tween counting;
};
ACTIVITY_BUTTON(PiggyBankButtonController, 3, "PiggyBank/PiggyBankButton")

}  // namespace
