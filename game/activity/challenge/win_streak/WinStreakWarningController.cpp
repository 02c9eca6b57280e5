#include "game/activity/challenge/win_streak/WinStreakWarningController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/win_streak/WinStreakActivityDescriptionController.h"
#include "game/config/Text.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/events/DiscontinueWarningController.h"
#include "game/level/session/LevelCollection.h"
#include "game/services/OpsEvent.h"
#include "game/ui/windows/UIManager.h"
#include "views/WinStreakDisabledWarningView.h"
#include "views/WinStreakEnabledWarningView.h"

static WinStreakActivityModel& Streak() { return WinStreakActivityModel::Instance(); }

namespace {

// Both windows ask the same; what they show differs.
template <class View>
class Warning : public WindowOf<View> {
public:
    void Ask(const LevelCollection& level, std::function<void()> openLast, std::function<void()> leave, bool failed) {
        std::string id = std::to_string(level.LevelId);
        std::string kind = Streak().GetActiveBuffs().empty() ? "win_buff" : "lose_buff";
        Streak().Report(OpsEventAction::QuitPopup, id, kind);
        bool stays = !failed && Streak().GetWinLevelContinuousAmount() > 0;      // a stack that is lost is named in OtherLosses
        this->view.TipTextMesh->SetText(this->view.TipTextMesh->Text() + ActivityUtils::OtherLosses(level, nullptr, failed) +
                                        (stays ? "\n" + Text("UI_winstreak_stays") : ""));
        DiscontinueWarningController::LabelButtons(failed, LeaveButton(), StayButton());
        auto answer = [this, id, kind](Button& button, OpsEventAction action, std::function<void()> next) {
            button.OnClick([this, id, kind, action, next = std::move(next)] {
                if (this->IsClosing() || !this->IsOpen()) return;
                Streak().Report(action, id, kind);
                this->Close();
                next();
            });
        };
        answer(LeaveButton(), OpsEventAction::QuitYes, std::move(leave));
        answer(StayButton(), OpsEventAction::QuitNo, std::move(openLast));
    }

protected:
    virtual Button& LeaveButton() = 0;
    virtual Button& StayButton() = 0;
};

class WinStreakDisabledWarningController : public Warning<WinStreakDisabledWarningView> {
    void PrivateAwake() override {
        WinStreakActivityDescriptionController::ShowStack(view.ShowGroupView);
        int missing = Streak().GetLevelCountLimitWithReward() - Streak().GetWinLevelContinuousAmount();
        view.TipTextMesh->SetText(Text("UI_winstreak_fail_tip_withoutbuff", missing));
    }
    Button& LeaveButton() override { return *view.ExitButtonButton; }
    Button& StayButton() override { return *view.ContinueButtonButton; }
    Node* BackKeyButton() const override { return &*view.ContinueButtonTransform; }
};

class WinStreakEnabledWarningController : public Warning<WinStreakEnabledWarningView> {
    void PrivateAwake() override { WinStreakActivityDescriptionController::ShowBoost(*view.BoostImage); }
    Button& LeaveButton() override { return *view.ExitButtonButton; }
    Button& StayButton() override { return *view.WarningButtonButton; }
    Node* BackKeyButton() const override { return &*view.WarningButtonTransform; }
};

constexpr const char *before = "WinStreak/WinStreakDisabledWarning", *active = "WinStreak/WinStreakEnabledWarning";
WINDOW(WinStreakDisabledWarningController, before)
WINDOW(WinStreakEnabledWarningController, active)

}  // namespace

bool WinStreakWarningController::Open(LevelCollection& level, std::function<void()> openLast, std::function<void()> leave, bool failed) {
    auto ask = [&](auto& window) { window.Ask(level, std::move(openLast), std::move(leave), failed); };
    UIManager& windows = UIManager::Instance();
    return Streak().GetActiveBuffs().empty() ? windows.OpenWindow<WinStreakDisabledWarningController>(before, UIWindowType::PopupTip, ask) != nullptr
                                              : windows.OpenWindow<WinStreakEnabledWarningController>(active, UIWindowType::PopupTip, ask) != nullptr;
}
