#include "game/meta/dailytask/DailyTaskController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/core/Ratio.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/TipRewardController.h"
#include "game/guide/checkchain/LobbyEvents.h"
#include "game/meta/RewardLists.h"
#include "game/meta/dailytask/DailyTaskKinds.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/restaurant/NewUpGradeUIController.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/effects/Breathing.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"

WINDOW(DailyTaskController, "Common/DailyTask")

void DailyTaskController::PrivateAwake() {
    DailyTaskModel& tasks = DailyTaskModel::Instance();
    view.InformationButtonButton->OnClick([] { UIManager::Instance().OpenWindow("Common/DailyTaskHelp", UIWindowType::PopupTip); });
    for (int slot = 0; DailyTaskItemView* row : view.TaskViews()) {
        row->ButtonButton->OnClick([this, slot, row] { OnClickTask(slot, *row); });
        row->RefreshButtonButton->OnClick([this, slot] { AskToReplace(slot); });
        ++slot;
    }
    for (size_t place = 0; MilestoneView* stage : view.StageViews())
        TipBubble::ShowOnTap(*stage->Button, [this, place = place++] { OnClickStage(place); });
    CommonUtils::CountDown(*view.WeekText, [&tasks] { return tasks.GetRefreshActivationLeftTime(); }, {},
                           [](int64_t left) { return CommonUtils::FormatLongToTimeStr(left, true); });
    CommonUtils::CountDown(*view.DayText, [&tasks] { return tasks.GetRefreshTime(); }, {}, [&tasks](int64_t left) {
        return Text(tasks.GetRedPointState() ? "UI_dailytask_next_collect" : "UI_dailytask_next", CommonUtils::FormatLongToTimeStr(left));
    });
    Keep(EventDispatcher::Listen([this](const DailyTaskProgressEvent&) { ShowTasks(false); }));   // coins from a chest also count
    tasks.CheckData();
    tasks.IsRefreshDayed = false;
    Refresh();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventDailyTaskOpen);
    Tween::Every(1, [this, &tasks] {
        tasks.CheckData();
        if (std::exchange(tasks.IsRefreshDayed, false)) Refresh();
    }).On(*this);
}

void DailyTaskController::OnCloseWindow(bool) {
    EventDispatcher::Raise(RefreshLobbyEvent{});
}

void DailyTaskController::Refresh() {
    ShowTasks(true);
    if (std::ranges::any_of(view.TaskViews(), [](DailyTaskItemView* row) { return row->RefreshButtonTransform->Active(); }))
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoShow, "E_RefreshDailyTask");
    ShowStages();
}

// ---- The tasks

void DailyTaskController::ShowTasks(bool report) {
    for (int slot = 0; DailyTaskItemView* row : view.TaskViews()) ShowTask(slot++, *row, report);
}

void DailyTaskController::ShowTask(int slot, DailyTaskItemView& row, bool report) {
    DailyTaskModel& tasks = DailyTaskModel::Instance();
    const TaskConfig* task = tasks.GetTask(slot);
    row.transform->SetActive(task != nullptr);
    if (!task) return;
    DailyTaskState state = tasks.GetDailyTaskState(slot, report);
    int progress = std::min(tasks.GetProgress(slot), task->Count);
    tasks.LastNotifyProgress[static_cast<size_t>(slot)] = static_cast<float>(progress);
    bool done = state == DailyTaskState::CLAM, over = state == DailyTaskState::ENDED;
    row.Image->SetSprite(done ? "UICommon:card_green" : over ? "UICommon/Frame:card_done" : "UICommon:card");
    row.IconImage->SetSprite(CommonUtils::WithCurrentWorldsCoin("UICommon:" + task->TaskIcon));
    row.NameText->SetText(Text(task->Name));
    row.NoteText->SetText(Text(task->Desc, Utils::FormatNumber(task->Count)));
    row.ProgressImage->SetFill(Filled(Ratio(progress, task->Count)));
    row.CountText->SetText(fmt::format("{}/{}", Utils::FormatNumber(progress), Utils::FormatNumber(task->Count)));
    row.RewardView.IconImage->SetSprite("UICommon:icon_gem");
    row.RewardView.AmountText->SetText(std::to_string(task->Diamond));
    row.RewardView.DoneTransform->SetActive(over);
    row.PointsView.AmountText->SetText(std::to_string(task->Point));
    row.PointsView.DoneTransform->SetActive(over);
    row.ButtonTransform->SetActive(!over);
    row.ButtonImage->SetSprite(done ? "UICommon:button_green" : "UICommon:button_blue");
    row.ButtonWordText->SetText(Text(done ? "UI_button_claim_text" : "UI_button_go!_text"));
    row.RefreshButtonTransform->SetActive(state == DailyTaskState::AD && task->Guide == 0);
}

void DailyTaskController::OnClickTask(int slot, DailyTaskItemView& row) {
    DailyTaskModel& tasks = DailyTaskModel::Instance();
    if (tasks.GetDailyTaskState(slot) == DailyTaskState::CLAM) Claim(slot, row);
    else if (const TaskConfig* task = tasks.GetTask(slot)) GoTo(*task);
}

void DailyTaskController::AskToReplace(int slot) {
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoTap, "E_RefreshDailyTask");
    NoticeController::Open(*this, {.DescString = Text("&key.UI_frenzypoint_refresh_tip"),
                                   .OKCallback = [this, slot] {
                                       DailyTaskModel::Instance().RefreshByVideo(slot, OwnedBy(*this, [this] { Refresh(); }));
                                   },
                                   .OKButtonText = Text("&key.UI_button_yes"),
                                   .HasCancelButton = true});
}

void DailyTaskController::Claim(int slot, DailyTaskItemView& row) {
    DailyTaskModel& tasks = DailyTaskModel::Instance();
    const TaskConfig* task = tasks.GetTask(slot);
    if (!task || !tasks.ClaimDailyTaskReward(slot, task->Id)) return Refresh();
    EffectManager::Instance().FlyReward(DiamondReward, task->Diamond, row.RewardView.IconTransform->World(), 1.2f);
    flying += task->Point;
    EffectManager::Instance().FlyActivation(task->Point, row.PointsView.IconTransform->World(), view.ActivationCountTransform->World(), 0.8f,
                                            Owner(), OwnedBy(*this, [this, points = task->Point] { Land(points); }));
    ShowTask(slot, row, false);
}

// Leads to the upgrades or to the next level. Outside a restaurant it only closes the windows.
void DailyTaskController::GoTo(const TaskConfig& task) {
    UIManager::Instance().CloseAllWindows();
    if (SceneFsm::Instance().GetCurrSceneType() != SceneType::Game) return;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventDailyTaskPlay, std::to_string(task.Id));
    if (CanBeBought(task.Type)) NewUpGradeUIController::Open();
    else EventDispatcher::Raise(PlayNextLevelEvent{});
}

// ---- The week

void DailyTaskController::ShowStages() {
    DailyTaskModel& tasks = DailyTaskModel::Instance();
    const std::vector<FrenzyPointConfig>& stages = GameConfigManager::Instance().FrenzyPointConfigs;
    int most = std::max(1, tasks.GetMaxActivationNeedValue());
    const int points = std::max(0, tasks.GetActivation() - flying);
    view.ActivationImage->SetFill(std::min(1.0f, Ratio(points, most)));
    view.ActivationCountText->SetText(std::to_string(points));
    bool waits = false;                              // the first chest that can be opened draws the eye to itself
    for (size_t place = 0; MilestoneView* cell : view.StageViews()) {
        const FrenzyPointConfig* stage = place < stages.size() ? &stages[place] : nullptr;
        ++place;
        cell->transform->SetActive(stage != nullptr);
        if (!stage) continue;
        ActivationStageState state = tasks.GetActivationState(*stage);
        Vec2 at{Ratio(stage->RequirePoint, most), 0.5f};
        cell->transform->SetAnchors(at, at);
        cell->PointsText->SetText(std::to_string(stage->RequirePoint));
        bool claimed = state == ActivationStageState::Claimed;
        cell->IconImage->SetSprite("UICommon:" + stage->Image + (claimed && stage->Image == "icon_chest" ? "_open" : ""));
        cell->TickTransform->SetActive(claimed);
        bool ready = state == ActivationStageState::CanClaim && points >= stage->RequirePoint;
        cell->Image->SetSprite(ready ? "UICommon:cell_green" : "UICommon:button_round");
        Breathing::Set(*cell->transform, ready && !std::exchange(waits, true));
    }
}

void DailyTaskController::Land(int points) {
    flying -= points;
    Image& bar = *view.ActivationImage;
    Tweens::Of(bar).Kill();
    float before = bar.Fill();
    ShowStages();
    Tween::Value(before, bar.Fill(), 0.5f, [&bar](float part) { bar.SetFill(part); }).On(bar);
}

void DailyTaskController::OnClickStage(size_t place) {
    const std::vector<FrenzyPointConfig>& stages = GameConfigManager::Instance().FrenzyPointConfigs;
    if (place >= stages.size()) return;
    const FrenzyPointConfig& stage = stages[place];
    if (DailyTaskModel::Instance().GetActivationState(stage) == ActivationStageState::CanClaim) {
        DailyTaskModel::Instance().ClaimActivationReward(stage.Id);
        ShowStages();
    } else if (std::optional<RewardList> rewards = ReadRewards(stage.RewardType, stage.RewardCount, ';')) {
        TipRewardController::ShowTipMsg(*rewards, *view.StageViews()[place]->transform);
    }
}
