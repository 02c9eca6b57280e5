// How a level of Mount Sundae ends: won, lost, or left.
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/activity/challenge/no_die/NoDieChallengeActivityModel.h"
#include "game/activity/challenge/no_die/NoDieChallengeWindows.h"
#include "game/config/Text.h"
#include "game/core/MusicUtils.h"
#include "game/core/OwnedBy.h"
#include "game/economy/RovaSprintOpenBoxUIController.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/events/DiscontinueWarningController.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/windows/GameUIController.h"
#include "game/level/windows/LevelFailedUINewController.h"
#include "game/services/OpsEvent.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "views/NoDieChallengeLevelCompletedUIView.h"
#include "views/NoDieChallengeLevelFailedUIView.h"
#include "views/NoDieChallengeQuitView.h"

using NoDieChallengeWindows::Course;

namespace {

// Shows the title and the way with the cook on it, and stops the music.
template <class View>
class ResultWindow : public WindowOf<View> {
protected:
    Course& Begin(LevelCollection& level, const char* sound) {
        this->view.TitleTextText->SetText(ActivityUtils::LevelName(level));
        if (level.GameUICtr) level.GameUICtr->ResetComboUI();
        CommonUtils::StopMusic();
        Sound::Instance().PlayEffect(sound);
        return course.emplace(*this->view.CourseTransform, level.ActivityLevelId);
    }

private:
    std::optional<Course> course;
};

class NoDieChallengeLevelCompletedUIController : public ResultWindow<NoDieChallengeLevelCompletedUIView> {
public:
    void Show(LevelCollection& level) {
        Course& course = Begin(level, "sfx_ui_GameVictory_Begin");
        Tween::After(0.85f, [&course] { course.JumpOn(); }).On(*this);
        if (level.ActivityLevelId == Ladder().GetLevelCount()) view.PraiseTextMesh->SetTerm("UI_nodie_summit");
        view.PlayButtonButton->OnClick([this] { Close(); });
        IgnoreTapsBriefly();                         // the last tap was meant for the kitchen
    }
};
WINDOW(NoDieChallengeLevelCompletedUIController, "NoDieChallenge/NoDieChallengeLevelCompletedUI")

class NoDieChallengeLevelFailedUIController : public ResultWindow<NoDieChallengeLevelFailedUIView> {
public:
    void Show(LevelCollection& level) {
        Course& course = Begin(level, "sfx_ui_GameFail_Begin");
        Tween::After(0.85f, [&course] { course.SlideBack(); }).On(*this);
        LevelFailedUINewController::ShowTargets(level, view.Target1View, view.Target2View);
        view.ExitButtonButton->OnClick([this] { Close(); });
        IgnoreTapsBriefly();                         // the last tap was meant for the kitchen
    }
};
WINDOW(NoDieChallengeLevelFailedUIController, "NoDieChallenge/NoDieChallengeLevelFailedUI")

class NoDieChallengeQuitController : public WindowOf<NoDieChallengeQuitView> {
public:
    void Show(const LevelCollection& level, const std::function<void(bool leaves)>& answer) {
        view.TitleTextText->SetText(ActivityUtils::LevelName(level));
        Course(*view.CourseTransform, level.ActivityLevelId);
        view.WordsTextMesh->SetText(Text("UI_nodie_quit") + ActivityUtils::OtherLosses(level, nullptr, false));
        DiscontinueWarningController::Ask(*this, false, *view.ExitButtonButton, *view.ContinueButtonButton, answer);
    }

private:
    Node* BackKeyButton() const override { return &*view.ContinueButtonTransform; }
};
WINDOW(NoDieChallengeQuitController, "NoDieChallenge/NoDieChallengeQuit")
WINDOW(RovaSprintOpenBoxUIController, "NoDieChallenge/NoDieChallengeReward_*")

// `next` is called when the window has closed, however it ends.
template <class Window>
bool Open(const char* path, LevelCollection& level, std::function<void()> next) {
    if (!UIManager::Instance().OpenWindow<Window>(path, UIWindowType::Normal, [&](Window& window) { window.Show(level); })) return false;
    UIManager::Instance().WhenClosed(path, *level.MapRoot, std::move(next));
    return true;
}

}  // namespace

namespace NoDieChallengeWindows {

void OpenCup(int block, const RewardList& rewards, bool isAuto, std::function<void()> next) {
    int box = Ladder().EggOf(block) ? Ladder().EggOf(block)->RewardBox : 1;
    Ladder().Report(OpsEventAction::PopReward, std::to_string(block), isAuto);
    auto taken = [block, next = std::move(next)] {
        Ladder().Report(OpsEventAction::ClaimReward, std::to_string(block));
        next();
    };
    RovaSprintOpenBoxUIController::OpenAs(fmt::format("NoDieChallenge/NoDieChallengeReward_{}", box), rewards, taken, {},
                                          {.shakes = nullptr, .sound = "sfx_endless_box_open", .times = ""});
}

bool ShowVictory(LevelCollection& level, const RewardList& cup) {
    std::function<void()> leave = OwnedBy(*level.MapRoot, [&level] {
        ActivityUtils::ShowBeforeVictory(level, [&level] { ActivityUtils::LeaveLevel(level); });
    });
    return Open<NoDieChallengeLevelCompletedUIController>("NoDieChallenge/NoDieChallengeLevelCompletedUI", level, [&level, cup, leave] {
        if (cup.Empty()) leave();
        else OpenCup(Ladder().BlockOf(level.ActivityLevelId), cup, true, leave);
    });
}

bool ShowDefeat(LevelCollection& level) {
    return Open<NoDieChallengeLevelFailedUIController>("NoDieChallenge/NoDieChallengeLevelFailedUI", level, [&level] {
        Ladder().Report(OpsEventAction::QuitYes, std::to_string(level.ActivityLevelId));
        level.LevelResult->SendEvent(false);
        ClientMgr::Instance().IsLastLevelSuccess = false;
        ClientMgr::Instance().IsFinishLevelJustNow = true;
        ActivityUtils::LeaveLevel(level);
    });
}

bool Warn(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave) {
    std::string id = std::to_string(level.ActivityLevelId);
    auto answer = [id, goBack, leave](bool leaves) {
        Ladder().Report(leaves ? OpsEventAction::QuitYes : OpsEventAction::QuitNo, id);
        (leaves ? leave : goBack)();
    };
    bool asks = UIManager::Instance().OpenWindow<NoDieChallengeQuitController>(
        "NoDieChallenge/NoDieChallengeQuit", UIWindowType::PopupTip,
        [&](NoDieChallengeQuitController& window) { window.Show(level, answer); });
    if (asks) Ladder().Report(OpsEventAction::QuitPopup, id);
    return asks;
}

}  // namespace NoDieChallengeWindows
