#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "game/activity/piggy_bank/PiggyBankMainUIController.h"
#include "game/core/Ratio.h"
#include "game/save/StoragePasses.h"
#include "game/schedule/ActivityButton.h"
#include "game/services/OpsEvent.h"
#include "game/ui/UiUtils.h"
#include "views/PiggyBankButtonView.h"

namespace {

// The lobby's button for the piggy bank, which shows how full it is.
class PiggyBankButtonController : public ActivityButtonOf<PiggyBankButtonView> {
public:
    static bool Shown() { return PiggyBankActivityModel::Instance().IsShown(); }

private:
    void PrivateAwake() override {
        view.PiggyBankButtonButton->OnClick([] { PiggyBankMainUIController::Open(); });
        PiggyBankActivityModel::Instance().Report(OpsEventAction::ShowIcon);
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
        int most = bank.GetRewardUp(), shown = std::min(data->LastDiamondData.Get(), data->DiamondData.Get()), now = data->DiamondData;
        data->LastDiamondData = now;
        auto part = [most](int diamonds) { return diamonds > 0 ? std::max(Ratio(diamonds, most), 0.07f) : 0; };
        float seconds = shown < now ? 1 : 0;
        Run(CommonUtils::DoNumberJump(view.AmountText, shown, now, seconds, fmt::format("/{}", most)));
        Run(CommonUtils::DoProgressJump(view.SliderSlider, part(shown), part(now), seconds));
    }
};
ACTIVITY_BUTTON(PiggyBankButtonController, 3, "PiggyBank/PiggyBankButton")

}  // namespace
