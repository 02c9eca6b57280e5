// The race for smiles in the lobby and in levels: its button, its counter and its notices.
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/activity/challenge/collect/CollectChallengeWindows.h"
#include "game/activity/challenge/collect/CollectionRankActivityModel.h"
#include "game/config/Text.h"
#include "game/core/MusicUtils.h"
#include "game/core/Ratio.h"
#include "game/economy/RovaSprintOpenBoxUIController.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/events/DiscontinueWarningController.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/windows/GameUIController.h"
#include "game/schedule/ActivityButton.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/services/OpsEvent.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIManager.h"
#include "views/CollectChallengeButtonView.h"
#include "views/CollectChallengeFinalRewardView.h"
#include "views/CollectChallengeGameUIView.h"
#include "views/CollectChallengeLeadView.h"
#include "views/CollectChallengeNoticeView.h"
#include "views/CollectChallengeWarningView.h"

namespace {

constexpr const char* noticePath = "CollectChallenge/CollectChallengeNotice";

// ---- In the lobby

class CollectChallengeButtonController : public ActivityButtonOf<CollectChallengeButtonView> {
public:
    static bool Shown() { return Race().IsActivityOpened(); }

private:
    // After a level, its smiles rise from the button.
    void PrivateAwake() override {
        view.CollectChallengeButtonButton->OnClick(CollectChallengeWindows::OpenRanking);
        Race().Report(OpsEventAction::ShowIcon, "lobby");
        int added = Race().TakeNewSmiles();
        if (added < 1) return;
        view.AddedText->SetText(fmt::format("+{}", added));
        Run(ShowAdded());
    }
    Routine ShowAdded() {
        co_await SceneWipe::Opened();
        auto isIdle = [] { return CheckChainModel::IsLobbyFree() && !CheckChainModel::Instance().checking(); };
        co_await Until(isIdle);                      // a window would hide them
        view.Animator->Play("CollectChallengeButton_add");
        Sound::Instance().PlayEffect("sfx_collect_smile");
    }
    void Refresh() override {
        auto [task, now, needed] = Race().GetShownProgress();
        view.TimerStateTransform->SetActive(task == 0);
        view.ScheduleStateTransform->SetActive(task > 0);
        view.TimeText->SetText(Race().GetActivityLeftTimeString());
        view.SliderSlider->SetQuietly(Ratio(now, needed));
        view.ProgressText->SetText(fmt::format("{}/{}", now, needed));
        view.ReminderTransform->SetActive(Race().HasOpenedBoxes());
    }
};
ACTIVITY_BUTTON(CollectChallengeButtonController, 4, "CollectChallenge/CollectChallengeButton")

class CollectChallengeNoticeController : public UIActivityWindow<CollectionRankActivityModel, CollectChallengeNoticeView> {
    void PrivateAwake() override { view.OKButtonButton->OnClick([this] { Close(); }); }
};
WINDOW(CollectChallengeNoticeController, noticePath)

// ---- After the race

class CollectChallengeLeadController : public WindowOf<CollectChallengeLeadView> {
public:
    void Show(const CollectionRankActivityModel::Prize& prize) {
        bool won = !prize.rewards.Empty();
        view.TalkTextMesh->SetText(Text(won ? "UI_collect_challenge_reward" : "UI_collect_challenge_noreward", prize.rank));
        view.OpenButtonTransform->SetActive(won);
        if (won) view.BoxImage->SetSprite(CollectChallengeWindows::BoxOf(prize.rank));
        view.Button->SetInteractable(!won);          // a prize waits for its own button
        if (won) return;
        IgnoreTapsBriefly();                         // the window opens by itself
        Tween::After(5, [this] { Close(); }).On(*this);
    }

private:
    void PrivateAwake() override {
        view.Button->OnClick([this] { Close(); });
        view.OpenButtonButton->OnClick([this] { Close(); });
    }
};
WINDOW(CollectChallengeLeadController, "CollectChallenge/CollectChallengeLead")

void OpenPrize(const CollectionRankActivityModel::Prize& prize) {
    auto paint = [rank = prize.rank](Node& window) {
        CollectChallengeFinalRewardView view;
        if (view.FindChildren(window, false)) view.BoxPictureImage->SetSprite(CollectChallengeWindows::BoxOf(rank));
    };
    RovaSprintOpenBoxUIController::OpenAs("CollectChallenge/CollectChallengeFinalReward", prize.rewards, {}, paint, {.times = ""});
}

// ---- In levels

class CollectChallengeWarningController : public WindowOf<CollectChallengeWarningView> {
public:
    void Show(const LevelCollection& level, bool failed, const std::function<void(bool)>& answer) {
        view.NumberText->SetText(std::to_string(level.LevelResult->CurrentSmileCount));
        view.WordsTextMesh->SetText(Text("UI_collect_warning") + ActivityUtils::OtherLosses(level, &Race(), failed));
        DiscontinueWarningController::Ask(*this, failed, *view.ExitButtonButton, *view.ContinueButtonButton, answer);
    }

private:
    Node* BackKeyButton() const override { return &*view.ContinueButtonTransform; }
    void PrivateAwake() override { Sound::Instance().StopMusic(); }
    void OnCloseWindow(bool) override { CommonUtils::PlayPlaceMusic(); }
};
WINDOW(CollectChallengeWarningController, "CollectChallenge/CollectChallengeWarning")

}  // namespace

CHECK_STEP(CheckSeasonPrize) { return CollectChallengeWindows::OpenLastBoxes(); }
CHECK_STEP(CheckSeasonPrize) { return CollectChallengeWindows::ShowPrize(); }

void CollectChallengeWindows::Explain() {
    if (UIManager::Instance().OpenWindow(noticePath, UIWindowType::PopupTip)) Race().Report(OpsEventAction::PopEventPromotion, "lobby");
}

bool CollectChallengeWindows::ShowPrize() {
    std::optional<CollectionRankActivityModel::Prize> prize = Race().SettleRank();
    if (!prize) return false;
    const char* path = "CollectChallenge/CollectChallengeLead";
    Race().Report(OpsEventAction::PopFinalReward, std::to_string(prize->rank), std::to_string(Race().GetScore()), true);
    bool opened = UIManager::Instance().OpenWindow<CollectChallengeLeadController>(
        path, UIWindowType::Normal, [&prize](CollectChallengeLeadController& window) { window.Show(*prize); });
    UIManager::Instance().WhenClosed(path, UIManager::Instance(), [prize = *prize] { OpenPrize(prize); });
    return opened;
}

std::string CollectChallengeWindows::BoxOf(int rank) {
    return fmt::format("CollectionRankAtlas:CollectChallenge_Button_TableBox_{}", std::min(rank, 4));
}

bool CollectChallengeWindows::Warn(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed) {
    std::string id = std::to_string(level.LevelId), smiles = std::to_string(level.LevelResult->CurrentSmileCount);
    auto answer = [id, smiles, goBack, leave](bool leaves) {
        Race().Report(leaves ? OpsEventAction::QuitYes : OpsEventAction::QuitNo, id, smiles);
        (leaves ? leave : goBack)();
    };
    bool asks = UIManager::Instance().OpenWindow<CollectChallengeWarningController>(
        "CollectChallenge/CollectChallengeWarning", UIWindowType::PopupTip,
        [&](CollectChallengeWarningController& window) { window.Show(level, failed, answer); });
    if (asks) Race().Report(OpsEventAction::QuitPopup, id, smiles);
    return asks;
}

// GameUIController lets the smiles fly to this counter.
ActivityGameUIInterface* CollectionRankActivityModel::MakeCounter(LevelCollection& level, Node& parent) {
    CollectChallengeGameUIView counter;
    if (!level.GameUICtr || !counter.Make(&parent)) return nullptr;
    counter.NumberText->SetText("0");
    level.GameUICtr->FlySmileTargetTS = *counter.transform;
    level.GameUICtr->CollectionRankCount = *counter.NumberText;
    return nullptr;
}

bool CollectionRankActivityModel::WarnBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack,
                                                    const std::function<void()>& leave, bool failed) {
    return level.LevelResult->CurrentSmileCount > 0 && CollectChallengeWindows::Warn(level, goBack, leave, failed);
}

std::string CollectionRankActivityModel::AtStake(const LevelCollection& level, bool) const {
    int smiles = level.LevelResult->CurrentSmileCount;
    return smiles > 0 ? Text("UI_collect_stake", smiles) : "";
}
