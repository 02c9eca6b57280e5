// The small windows of Mount Sundae, and the lobby's button for it.
#include "engine/motion/Tween.h"
#include "game/activity/challenge/no_die/NoDieChallengeActivityModel.h"
#include "game/activity/challenge/no_die/NoDieChallengeEnergyModel.h"
#include "game/activity/challenge/no_die/NoDieChallengeWindows.h"
#include "game/ads/AdLogicManager.h"
#include "game/ads/PromotionManager.h"
#include "game/config/Text.h"
#include "game/core/Ratio.h"
#include "game/core/TimeUtils.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/level/events/ActivityUtils.h"
#include "game/schedule/ActivityButton.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"
#include "game/ui/EColor.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "views/NoDieChallengeButtonView.h"
#include "views/NoDieChallengeBuyEnergyView.h"
#include "views/NoDieChallengeHelpView.h"
#include "views/NoDieChallengeNoticeView.h"
#include "views/NoDieChallengeOverView.h"

namespace {

NoDieChallengeEnergyModel& Cherries() { return NoDieChallengeEnergyModel::Instance(); }

void Enter() {
    Ladder().Report(OpsEventAction::Play, "success");
    if (Ladder().IsShown()) ActivityUtils::GoHome(Ladder().ActivityType(), Ladder().IsActivityOpened());
}

class NoDieChallengeNoticeController : public UIActivityWindow<NoDieChallengeActivityModel, NoDieChallengeNoticeView> {
    void PrivateAwake() override { view.PlayButtonButton->OnClick(Enter); }   // the window closes with the lobby
};
WINDOW(NoDieChallengeNoticeController, "NoDieChallenge/NoDieChallengeNotice")

class NoDieChallengeHelpController : public WindowOf<NoDieChallengeHelpView> {
    void PrivateAwake() override { view.PlayButtonButton->OnClick([this] { Close(); }); }
};
WINDOW(NoDieChallengeHelpController, "NoDieChallenge/NoDieChallengeHelp")

class NoDieChallengeOverController : public WindowOf<NoDieChallengeOverView> {
public:
    void Say(const char* text) {
        view.TalkTextMesh->SetTerm(text);
        if (Ladder().GetRecommendLevelId() == 0) view.PictureImage->SetSprite("UINoDieChallengeAtlas:cherry");   // all levels are won
    }

private:
    void PrivateAwake() override { view.OKButtonButton->OnClick([this] { Close(); }); }
};
WINDOW(NoDieChallengeOverController, "NoDieChallenge/NoDieChallengeOver")

// ---- More cherries

constexpr auto position = RewardedVideoPositionEnum::E_NoDieChallengeEnergy;

class NoDieChallengeBuyEnergyController : public UIActivityWindow<NoDieChallengeActivityModel, NoDieChallengeBuyEnergyView> {
public:
    void Close() override {
        if (IsClosing()) return;
        UIWindow::Close();
        if (StaysOpen() && Cherries().IsEnergyEmpty() && !UIManager::Instance().GetUIWindow("NoDieChallenge/NoDieChallengeStartUI"))
            PromotionManager::Instance().TryPopPromotion(false);
    }

private:
    bool StaysOpen() const override { return activity().IsActivityOpened(); }   // later there is no level to spend them on
    void PrivateAwake() override {
        view.PriceText->SetText(std::to_string(activity().GetActivityConfig()->EnergyGemPrice));
        view.btn3ButtonButton->OnClick([this] {
            if (Cherries().BuyEnergyWithDiamond()) Close();
        });
        view.VideoButtonButton->OnClick([this] { Watch(); });
        Tween::Every(1, [this] { Show(); }).On(*this);
    }
    // The reason for a missing video is reported when something has changed, not each second.
    void Show() {
        bool endless = Cherries().EnergyUnlimitedLeftTime() > 0, full = Cherries().IsEnergyFull() || endless;
        bool video = !full && AdLogicManager::Instance().ShouldShowRV(position);
        if (view.VideoButtonTransform->Active() != video) view.btn3ButtonButton->IgnoreClicks();   // it moves to where the other one was
        int number = Cherries().EnergyNumber();
        if (std::exchange(cherries, number) != number || view.VideoButtonTransform->Active() != video)
            view.VideoButtonTransform->SetActive(!full && AdLogicManager::Instance().ShouldShowRV(position, true));
        int64_t left = Cherries().LeftAutoAddEnergyTime();
        view.EnergyText->SetText(endless ? "∞" : fmt::format("{}/{}", Cherries().EnergyNumber(), Cherries().MaxEnergy()));
        view.TimeText->SetText(full ? "" : Utils::GetTimeString("%mm:%ss", left / 1000));
        view.FillImage->SetFill(full ? 1 : 1 - Ratio(static_cast<float>(left), static_cast<float>(Cherries().RefillPeriod())));
        view.btn3ButtonTransform->SetActive(!full);
        view.btn3ButtonButton->SetInteractable(DiamondModel::Instance().DiamondNumber() >= activity().GetActivityConfig()->EnergyGemPrice);
    }
    // The cherry is granted even if the window has closed during the video.
    void Watch() {
        AdLogicManager::Instance().TryShowRewardedVideo(position, [window = Ref<NoDieChallengeBuyEnergyController>(this)](bool watched) {
            if (watched) {
                Cherries().AddEnergy(1, {ItemChangeReason::AdsEnergy});
                AdLogicManager::ReportReward(position, {.rewardItemType = Item::EventEnergy, .rewardAmount = 1});
            }
            if (window) window->Show();
        });
    }
    int cherries = -1;                               // as they were shown last
};
WINDOW(NoDieChallengeBuyEnergyController, "NoDieChallenge/NoDieChallengeBuyEnergy")

// ---- In the lobby

class NoDieChallengeButtonController : public ActivityButtonOf<NoDieChallengeButtonView> {
public:
    static bool Shown() { return Ladder().IsShown(); }

private:
    void PrivateAwake() override {
        view.Button->OnClick(Enter);
        Ladder().Report(OpsEventAction::ShowIcon, "lobby");
    }
    // After the season the button is only there if something can still be claimed.
    void Refresh() override {
        bool runs = Ladder().IsActivityOpened();
        view.TimeText->SetText(runs ? Ladder().GetActivityLeftTimeString() : Text("UI_common_ended"));
        view.TimeText->SetTint(runs ? Color::FromHex("5b3a29") : EColor::NOT_HAS_COINS);
        view.ReminderTransform->SetActive(!runs);
    }
};
ACTIVITY_BUTTON(NoDieChallengeButtonController, 1, "NoDieChallenge/NoDieChallengeButton")

bool Open(const char* path) { return UIManager::Instance().OpenWindow(path, UIWindowType::PopupTip); }

}  // namespace

CHECK_STEP(CheckAutoOpenChallenge) {
    if (!Ladder().IsActivityOpened() || !Ladder().TakeDailyNotice() || !Open("NoDieChallenge/NoDieChallengeNotice")) return false;
    Ladder().Report(OpsEventAction::PopEventPromotion, "lobby", true);
    return true;
}

void NoDieChallengeWindows::Explain() {
    if (Open("NoDieChallenge/NoDieChallengeHelp")) Ladder().Report(OpsEventAction::PopHelp);
}

void NoDieChallengeWindows::OfferEnergy() { Open("NoDieChallenge/NoDieChallengeBuyEnergy"); }

bool NoDieChallengeWindows::ShowEndNotice(const char* text, std::function<void()> next) {
    const char* path = "NoDieChallenge/NoDieChallengeOver";
    if (!UIManager::Instance().OpenWindow<NoDieChallengeOverController>(
            path, UIWindowType::PopupTip, [text](NoDieChallengeOverController& window) { window.Say(text); }))
        return false;
    if (next) UIManager::Instance().WhenClosed(path, UIManager::Instance(), std::move(next));
    return true;
}
