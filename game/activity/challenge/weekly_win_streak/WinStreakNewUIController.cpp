#include "game/activity/challenge/weekly_win_streak/WinStreakNewUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/BonusTables.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/core/Ratio.h"
#include "game/economy/RovaSprintOpenBoxUIController.h"
#include "game/level/events/DiscontinueWarningController.h"
#include "game/lobby/worldmap/Map99Button.h"
#include "game/schedule/ActivityButton.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "views/RewardCellView.h"
#include "views/WinStreakNewButtonView.h"

WINDOW(WinStreakNewUIController, WinStreakNewUIController::Path)

static WinStreakNewModel& Streak() { return WinStreakNewModel::Instance(); }

static WinStreakNewUIController* OpenAs(const std::function<void(WinStreakNewUIController&)>& show) {
    return UIManager::Instance().OpenWindow<WinStreakNewUIController>(WinStreakNewUIController::Path, UIWindowType::PopupTip, show);
}

WinStreakNewUIController* WinStreakNewUIController::Open() {
    return OpenAs([](WinStreakNewUIController& window) {
        window.Show("UI_WinStreakUI_Info_Normal", *window.view.BackButtonTransform);
        if (Map99Button::IsUnlocked())
            window.view.DescribeTextMesh->SetText(Text("UI_WinStreakUI_Info_Normal") + " " + Text("UI_WinStreakUI_Info_Holiday"));
        window.ShowRow(Streak().WinCount(), Streak().Level());
    });
}

bool WinStreakNewUIController::OpenWin(const WinStreakNewModel::Win& win, std::function<void()> next) {
    auto show = [&win](WinStreakNewUIController& window) {
        window.Show("UI_WinStreakUI_Info_Normal", *window.view.BackButtonTransform);
        window.view.BackButtonTransform->SetActive(false);   // the window closes by itself
        window.ShowRow(win.before, win.level);
        window.Run(window.Count(win));
    };
    if (!OpenAs(show)) return false;
    UIManager::Instance().WhenClosed(Path, UIManager::Instance(), std::move(next));
    return true;
}

bool WinStreakNewUIController::OpenWarning(bool failed, const std::string& otherLosses, std::function<void()> goBack,
                                           std::function<void()> giveUp) {
    auto chosen = std::make_shared<std::function<void()>>(std::move(goBack));
    auto* window = OpenAs([&](WinStreakNewUIController& opened) {
        opened.Show("UI_WinStreakUI_Info_Warning", *opened.view.ContinueButtonTransform, false);
        opened.view.DescribeTextMesh->SetText(Text("UI_WinStreakUI_Info_Warning") + otherLosses);
        opened.view.GiveUpButtonTransform->SetActive(true);
        DiscontinueWarningController::LabelButtons(failed, *opened.view.GiveUpButtonButton, *opened.view.ContinueButtonButton);
        opened.ShowRow(Streak().WinCount(), Streak().Level());
        for (WinStreakNewBoxView* box : opened.Boxes())
            if (!box->DoneTransform->Active()) box->ShakeAnimator->Play("BoxGroup_appear");
        opened.view.GiveUpButtonButton->OnClick([&opened, chosen, giveUp = std::move(giveUp)] {
            *chosen = giveUp;
            opened.CloseWindowWithinUIMgr();
        });
    });
    if (!window) return false;
    UIManager::Instance().WhenClosed(Path, UIManager::Instance(), [chosen] {
        if (*chosen) (*chosen)();
    });
    return true;
}

bool WinStreakNewUIController::OpenResult(bool completed) {
    return OpenAs([completed](WinStreakNewUIController& window) {
        window.Show(completed ? "UI_WinStreakUI_Info_Success" : "UI_WinStreakUI_Info_Fail",
                    completed ? *window.view.CheersButtonTransform : *window.view.BackButtonTransform, completed);
        window.view.TimerTransform->SetActive(false);
        window.view.BarsTransform->SetActive(false);
        if (completed) window.view.DepthAnimator->PlayFrom("Depth_06", 1);
    });
}

void WinStreakNewUIController::PrivateAwake() {
    Streak().ReportFirstLook();
    for (Button* button : {&*view.BackButtonButton, &*view.ContinueButtonButton, &*view.CheersButtonButton}) button->OnClick([this] { Close(); });
    for (size_t place = 0; WinStreakNewBoxView* box : Boxes()) box->Button->OnClick([this, place = place++] { ShowRewards(place); });
    CommonUtils::CountDown(*view.TimeText, [] { return Streak().GetStateLastTime(); });
}

Node* WinStreakNewUIController::BackKeyButton() const {
    for (Node* button : {&*view.BackButtonTransform, &*view.ContinueButtonTransform, &*view.CheersButtonTransform})
        if (button->Active()) return button;
    return nullptr;
}

void WinStreakNewUIController::Show(const char* text, const Node& button, bool won) {
    view.DescribeTextMesh->SetTerm(text);
    view.WinPlayerTransform->SetActive(won);
    view.FailedPlayerTransform->SetActive(!won);
    for (Node* each : button.Parent()->Children()) each->SetActive(each == &button);
}

void WinStreakNewUIController::ShowRow(int wins, int boxes) {
    const WinStreakNewConfig* rules = Streak().GetConfig();
    if (!rules) return;
    first = boxes < 3 ? 0 : 3;
    for (int place = first; WinStreakNewBoxView* box : Boxes()) {
        bool open = place < boxes;
        box->WinsText->SetText(std::to_string(rules->Items[static_cast<size_t>(place)].WinCount));
        box->DoneTransform->SetActive(open);
        box->BoxImage->SetSprite(fmt::format("WinStreakNewAtlas:box_{}{}", place - first + 1, open ? "_open" : ""));
        ++place;
    }
    for (int storey = 0; Node* mark : view.DepthTransforms()) mark->SetActive(storey++ < boxes);
    if (boxes > 0) view.DepthAnimator->PlayFrom(fmt::format("Depth_0{}", boxes), 1);
    view.WinsText->SetText(std::to_string(wins));
    view.ProgressbarSlider->SetQuietly(Ratio(wins, rules->Items[static_cast<size_t>(first) + 2].WinCount));
}

Routine WinStreakNewUIController::Count(WinStreakNewModel::Win win) {
    int full = Streak().GetConfig() ? Streak().GetConfig()->Items[static_cast<size_t>(first) + 2].WinCount : 0;
    int now = win.before + 1;
    Run(CommonUtils::DoNumberJump(&*view.WinsText, win.before, now, 0.4f));
    Run(CommonUtils::DoProgressJump(&*view.ProgressbarSlider, Ratio(win.before, full), Ratio(now, full), 0.9f));
    if (win.opened) {
        co_await Seconds(0.1f);
        view.DepthTransforms()[static_cast<size_t>(win.level)]->SetActive(true);
        view.DepthAnimator->Play(fmt::format("Depth_0{}", win.level + 1));
        co_await Seconds(0.8f);
        std::function<void()> goOn = [this] { Panel()->Active() ? Close() : CloseWindowWithinUIMgr(); };
        RovaSprintOpenBoxUIController::Open(std::exchange(win.rewards, {}), OwnedBy(*this, goOn));
        co_await Seconds(0.3f);                      // the box covers this window now: without it, the window would return only to leave
        Panel()->SetActive(false);
        co_return;
    }
    co_await Seconds(0.9f);
    Close();
}

void WinStreakNewUIController::ShowRewards(size_t place) {
    const WinStreakNewConfig* rules = Streak().GetConfig();
    if (!rules) return;
    const WinStreakNewConfig::Item& box = rules->Items[static_cast<size_t>(first) + place];
    Node& row = *view.RewardsTransform;
    CommonUtils::DestroyAllChildren(row);
    for (auto& [reward, count] : CommonUtils::SumOfRewards(box.RewardID, box.RewardCount)) {
        if (CommonGetRewardController::IsHidden(reward)) continue;
        RewardCellView cell;
        if (cell.Make(&row)) CommonUtils::SetRewardIconAndCount(*cell.IconImage, &*cell.AmountText, reward, count);
    }
    view.BubbleTransform->SetAnchored({Boxes()[place]->transform->Anchored().x, view.BubbleTransform->Anchored().y});
    CommonUtils::ShowUntilTap(*view.BubbleTransform);
}

// ---- In the lobby

namespace {

class WinStreakNewButtonController : public ActivityButtonOf<WinStreakNewButtonView> {
public:
    static bool Shown() { return Streak().IsOpen(); }

private:
    void PrivateAwake() override {
        view.Button->OnClick([] { WinStreakNewUIController::Open(); });
    }
    void Refresh() override { view.TimeText->SetText(CommonUtils::FormatLongToTimeStr(Streak().GetStateLastTime())); }
};
ACTIVITY_BUTTON(WinStreakNewButtonController, 13, "WinStreakNew/WinStreakNewButton")

}  // namespace
