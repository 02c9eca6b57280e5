#include "game/activity/bells/XmasActivityModelHelper.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/bells/XmasBellActivityModel.h"
#include "game/activity/collection/CollectionButton.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/activity/collection/XmasSnowActivityModel.h"
#include "game/config/Text.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/level/events/ActivityUtils.h"
#include "game/net/APIManager.h"
#include "game/services/OpsEvent.h"
#include "game/ui/UiUtils.h"
#include "views/XmasNoticeView.h"

using enum XmasActivityModelHelper::ActivityState;

static XmasSnowActivityModel& SnowModel() { return XmasSnowActivityModel::Instance(); }
static XmasBellActivityModel& BellModel() { return XmasBellActivityModel::Instance(); }

// ---- Whose turn it is

bool XmasActivityModelHelper::IsSnowCompleted() { return !SnowModel().ActivityId().empty() && SnowModel().AllStagesClaimed(); }

XmasActivityModelHelper::ActivityState XmasActivityModelHelper::CurrentState() {
    if (SnowModel().ActivityId().empty()) return None;
    if (SnowModel().IsActivityInReward()) return RewardSnow;
    if (BellModel().IsActivityInReward() && IsSnowCompleted()) return RewardBell;
    if (!SnowModel().IsInActivityPeriod()) return None;
    if (SnowModel().IsActivityOpened()) return BellModel().IsInActivityPeriod() ? SnowNotCompletedAndBellStart : Snow;
    if (BellModel().IsActivityOpened()) return Bell;
    return BellModel().IsPlanned() && IsSnowCompleted() ? SnowCompletedButBellNotStart : None;   // else the feast ends with the snow
}

CollectionEvent& XmasActivityModelHelper::CurrentHalf() {
    ActivityState state = CurrentState();
    if (state == Bell || state == RewardBell) return BellModel();
    return SnowModel();
}

std::string XmasActivityModelHelper::GetLeftTimeStr() {
    if (CurrentState() != SnowCompletedButBellNotStart) return CurrentHalf().GetStateLastTimeString();
    int64_t wait = BellModel().StartTime() - APIManager::Instance().GetServerTime();
    return wait < 0 ? "" : CommonUtils::FormatLongToTimeStr(wait);
}

// ---- The notice

namespace {

// Shows both halves beside each other, and which of them is on.
class XmasNotice : public WindowOf<XmasNoticeView> {
public:
    void Show() {
        state = XmasActivityModelHelper::CurrentState();
        if (state == None || state == RewardSnow || state == RewardBell) return Close();
        bool bells = state == Bell, waits = state == SnowCompletedButBellNotStart;
        view.SnowDoneTransform->SetActive(bells || waits);
        view.SnowLightTransform->SetActive(!bells && !waits);
        view.BellsLightTransform->SetActive(bells);
        view.BellsVeilTransform->SetActive(!bells);
        view.WordsTextMesh->SetTerm(bells ? "UI_bells_notice" : waits ? "UI_xmas_notice_wait" : "UI_xmas_notice_snow");
        view.ArrowTransform->SetActive(waits);       // the bells are next
        view.PlayButtonTransform->SetActive(!waits);
        const char* play = CollectionMainUIController::PlayLabel(XmasActivityModelHelper::CurrentHalf());
        view.PlayButtonTransform->Find("Text")->Get<Label>()->SetTerm(play);
        view.WaitTransform->SetActive(waits);
        CommonUtils::CountDown(*view.TimeLeftText, [] { return BellModel().GetActivityLeftTime(); });
        CommonUtils::CountDown(*view.WaitTimeText, [] { return BellModel().StartTime() - APIManager::Instance().GetServerTime(); });
    }

private:
    void PrivateAwake() override {
        view.PlayButtonButton->OnClick([this] {
            Close();
            CollectionEvent& half = XmasActivityModelHelper::CurrentHalf();
            if (&half != &BellModel()) return CollectionMainUIController::Play(half, "promotion");
            half.Report(OpsEventAction::Play, false, std::to_string(half.MyCardsCount()));
            half.Visit("lobby");
        });
        Tween::Every(1, [this] {
            if (XmasActivityModelHelper::CurrentState() != state && !IsClosing()) Show();
        }).Delay(1).On(*this);
    }
    XmasActivityModelHelper::ActivityState state{};
};
WINDOW(XmasNotice, "ActivityBells/XmasNotice")

}  // namespace

void XmasActivityModelHelper::OpenNotice(bool isAuto) {
    if (!BellModel().IsPlanned()) {
        if (SnowModel().IsActivityOpened()) SnowModel().Announce(isAuto);
        return;
    }
    auto* notice = UIManager::Instance().OpenWindow<XmasNotice>(BellModel().WindowPath("XmasNotice"), UIWindowType::PopupTip,
                                                                [](XmasNotice& window) { window.Show(); });
    if (notice && !notice->IsClosing()) CurrentHalf().Report(OpsEventAction::PopEventPromotion, isAuto);
}

// When snow begins to count double, CheckNotice uses the snow season's own notice.
bool XmasActivityModelHelper::CheckActivityNoticePop() {
    ActivityState state = CurrentState();
    if (state == None || state == RewardSnow || state == RewardBell) return false;
    return SnowModel().CheckNotice(std::to_string(static_cast<int>(state)));
}

bool XmasActivityModelHelper::NothingHappenedInRewardTime() {
    ActivityState state = CurrentState();
    return (state == RewardSnow || state == RewardBell) && !SnowModel().HasVisited();
}

// ---- The bells' street

void XmasActivityModelHelper::EnterBellActivity() {
    ActivityState state = CurrentState();
    if (state == SnowCompletedButBellNotStart) return OpenNotice(false);
    if (state != Bell && state != RewardBell) return;
    EnterBellActivityScene(false);
}

void XmasActivityModelHelper::EnterBellActivityScene(bool openLevelStartWindow) {
    ActivityUtils::GoHome(BellModel().ActivityType(), openLevelStartWindow);
}

// ---- The lobby's button

namespace {

class XmasButton : public CollectionButton {
public:
    static bool Shown() { return XmasActivityModelHelper::CurrentState() != None && !XmasActivityModelHelper::NothingHappenedInRewardTime(); }

private:
    CollectionEvent& Event() const override { return XmasActivityModelHelper::CurrentHalf(); }
    std::string TimeLeft() const override { return XmasActivityModelHelper::GetLeftTimeStr(); }
    bool HasReminder() const override {
        return &Event() == &BellModel() ? !BellModel().AllStagesClaimed() : CollectionButton::HasReminder();
    }
    void Refresh() override {
        CollectionButton::Refresh();
        SnowModel().MarkAsSeen();
    }
    void OnClick() override {
        if (XmasActivityModelHelper::CurrentState() == SnowCompletedButBellNotStart) XmasActivityModelHelper::OpenNotice(false);
        else CollectionButton::OnClick();
    }
};

}  // namespace

ACTIVITY_BUTTON(XmasButton, 7, "Collection/CollectionButton")
CHECK_STEP(CheckSeasonPrize) { return SnowModel().CheckPrize() || BellModel().ShowEndNotice(); }
CHECK_STEP(CheckSeasonNotice) { return XmasActivityModelHelper::CheckActivityNoticePop(); }

// When the last gift is claimed, the player is shown once where its photo is.
CHECK_STEP(CheckSeasonNotice) {
    XmasActivityModelHelper::ActivityState state = XmasActivityModelHelper::CurrentState();
    bool done = (state == Bell || state == RewardBell) && BellModel().AllStagesClaimed();
    return done ? BellModel().GuideToAlbum(GuideStepEnum::E_XmasBellActivityGallery, 40008) : false;
}
