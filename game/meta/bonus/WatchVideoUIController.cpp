#include "game/meta/bonus/WatchVideoUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/core/TimeUtils.h"
#include "game/economy/Arriving.h"
#include "game/economy/CommonGetRewardTopController.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/checkchain/LobbyEvents.h"
#include "game/meta/bonus/WatchVideoTaskModel.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIManager.h"
#include "views/VideoStepView.h"

WINDOW(WatchVideoUIController, WatchVideoUIController::Path)

// A boost's description does not contain its name.
static std::string About(const RewardsConfig* reward) {
    std::string what = CommonUtils::ParseItemDesc(reward);
    return reward && reward->Type == RewardType::Boost ? Text(reward->ItemName) + "\n" + what : what;
}

WatchVideoUIController* WatchVideoUIController::Open(RewardedVideoPositionEnum position) {
    return UIManager::Instance().OpenWindow<WatchVideoUIController>(
        Path, UIWindowType::Normal, [position](WatchVideoUIController& window) { window.position = position; });
}

void WatchVideoUIController::PrivateAwake() {
    WatchVideoTaskModel::Instance().TryResetTask();
    view.WatchButtonButton->OnClick([this] { Watch(); });
    Refresh();
    Tween::After(0.1f, [this] {
        const WatchVideoTaskModel& videos = WatchVideoTaskModel::Instance();
        if (videos.CanWatchAd()) ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoShow, AdLogicManager::NameOf(position));
    }).On(*this);
    Tween::Every(1, [this] {
        if (!busy && WatchVideoTaskModel::Instance().TryResetTask()) Refresh();
        else RefreshButton();
    }).On(*this);
}

void WatchVideoUIController::Refresh() {
    std::vector<WatchVideoTaskModel::Step> steps = WatchVideoTaskModel::Instance().Steps();
    CommonUtils::DestroyAllChildren(*view.LadderScrollRectContent);
    Node* next = nullptr;
    int number = 0;
    for (const WatchVideoTaskModel::Step& step : steps) {
        VideoStepView cell;
        if (!cell.Make(view.LadderScrollRectContent)) return;
        cell.StepText->SetText(std::to_string(++number));
        cell.WayTransform->SetActive(static_cast<size_t>(number) < steps.size());
        cell.WayFillImage->SetFill(cell.WayTransform->Active() && steps[static_cast<size_t>(number)].received ? 1 : 0);
        cell.StartTransform->SetActive(number == 1);
        cell.StartFillImage->SetFill(step.received ? 1 : 0);
        cell.Image->SetSprite(step.special ? "UICommon:cell_gold" : "UICommon:cell");
        CommonUtils::SetRewardIconAndCountAuto(*cell.IconImage, cell.AmountText, step.reward, step.count);
        cell.DoneTransform->SetActive(step.received);
        TipBoxController::ShowOnTap(*cell.Button, About(GameConfigManager::Instance().GetReward(step.reward)));
        if (!step.received && !next) next = cell.transform;
    }
    if (next) CommonUtils::HorizontallyAlign(*view.LadderScrollRect, *next, 0.5f);
    busy = false;
    RefreshButton();
}

void WatchVideoUIController::RefreshButton() {
    const WatchVideoTaskModel& videos = WatchVideoTaskModel::Instance();
    int wait = videos.GetWaitLeftSecond(), reset = videos.GetResetLeftTime();
    bool more = !busy && !videos.IsAdAllWatched(), ready = videos.IsRewardVideoReady();
    view.UnavailableButtonTransform->SetActive(more && wait > 0);
    view.WatchButtonTransform->SetActive(more && wait == 0 && ready);
    view.LoadingButtonTransform->SetActive(more && wait == 0 && !ready);
    view.WaitText->SetText(Text("&key.UI_WatchAds_ColdDown") + Utils::GetTimeString("%mm:%ss", wait));
    view.DescribeText->SetText(reset > 0 ? Text("&key.UI_WatchAds_ResetAfter") + Utils::GetTimeString("%hh:%mm:%ss", reset)
                                         : Text("&key.UI_WatchAds_WatchDes"));
}

void WatchVideoUIController::Watch() {
    WatchVideoTaskModel& videos = WatchVideoTaskModel::Instance();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoTap, AdLogicManager::NameOf(position));
    std::vector<WatchVideoTaskModel::Step> steps = videos.Steps();
    auto paid = [this, steps](bool watched) {
        auto now = std::ranges::find(steps, false, &WatchVideoTaskModel::Step::received);
        if (watched && now != steps.end()) ShowReward(static_cast<size_t>(now - steps.begin()), {now->reward, now->count});
        else Refresh();
    };
    busy = videos.TryShowRewardAd(position, OwnedBy(*this, paid));
    RefreshButton();
}

// First the path to the step fills, then the present flies, and then the step gets its tick.
void WatchVideoUIController::ShowReward(size_t step, RewardFlight won) {
    const auto& cells = view.LadderScrollRectContent->Children();
    won.SrcPos = cells[step]->World();
    won.Kept = Arriving(won.ID, won.AddCount);
    auto fly = [this, won] { CommonGetRewardTopController::Open({won}, Owner(), OwnedBy(*this, [this] { Refresh(); })); };
    Image& way = *(step == 0 ? cells[0]->Find("Start/Fill") : cells[step - 1]->Find("Way/Fill"))->Get<Image>();
    Tween::Value(0.0f, 1.0f, 0.5f, [&way](float part) { way.SetFill(part); }).On(way);
    Tween::After(0.5f, fly).On(*this);
}

void WatchVideoUIController::OnCloseWindow(bool) {
    EventDispatcher::Raise(RefreshLobbyEvent{});
}
