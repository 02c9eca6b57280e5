/*
 * Shows the feast's next unwon level and starts it with the boosts the player picks. Open tests
 * whether there is a playable level, Show fills the window from it, and OnBtnPlay either restarts
 * the lost level or loads a new one. Which of the two depends on a weak reference to the lost
 * level, set by Open after the window stands. Whoever opened the window learns through `declined`
 * that it closed without a change of scene.
 */
#include "game/activity/feast/FeastStartController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/feast/FeastEvent.h"
#include "game/activity/feast/FeastWonController.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/config/activity/HolidayTables.h"
#include "game/core/TimeUtils.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/services/OpsEvent.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelModel.h"

WINDOW(FeastStartController, "Collection/FeastStartUI", "Activity*/FeastStartUI")

FeastStartController* FeastStartController::Open(FeastEvent& feast, bool isAuto, const std::function<void()>& declined,
                                                 const std::shared_ptr<LevelCollection>& levelToRetry) {
    const ActivityLevelConfig* next = feast.IsActivityOpened() ? feast.GetLevel() : nullptr;
    // Show uses the next level and its rules without testing them, so both must be known to exist
    // before the window opens. On null `declined` is not called; that is left to the caller.
    if (!next || !feast.RulesOf(*next)) return nullptr;
    auto* window = OpenFor<FeastStartController>(feast, "FeastStartUI", [&](FeastStartController& opened) { opened.Show(feast); });
    if (!window) return nullptr;
    window->levelToRetry = levelToRetry;
    // Stays set while the window is open; OnCloseWindow clears it, whether the player played or
    // not.
    GameStaticMemberManager::Instance().IsRetryUINow = levelToRetry != nullptr;
    if (!levelToRetry) feast.Report(OpsEventAction::PopLevelEntry, isAuto, std::to_string(next->ActivityLevelId));   // only first tries
    // Takes a copy of `declined`, because the parameter is gone by the time the window closes.
    if (declined) UIManager::Instance().WhenClosed(window->WindowName(), UIRoot::Instance(), [declined] {
        if (!UIManager::Instance().IsChangingScene()) declined();
    });
    return window;
}

void FeastStartController::PrivateAwake() {
    view.PlayButtonButton->OnClick([this] { OnBtnPlay(); });
    TipBoxController::ShowOnTap(*view.TimeLimitButton, Text("UI_target_goal_times"));
    Keep(EventDispatcher::Listen([this](const RefreshBoostStoreEvent&) { OnReloadWindow(); }));
}

void FeastStartController::OnReloadWindow() {
    // There are no boosts until Show has run.
    if (boosts) boosts->Refresh();
}

void FeastStartController::Show(FeastEvent& feast) {
    const ActivityLevelConfig& next = *feast.GetLevel();
    // Leaving early keeps the model and the boosts already chosen. For another level everything
    // below is built anew.
    if (boosts && level == next.ActivityLevelId) return;   // opened again by a second tap
    level = next.ActivityLevelId;
    view.TitleTextText->SetText(feast.LevelName(level));
    model = std::make_unique<LevelStartModel>(std::make_shared<LevelModel>(std::vector{feast.RulesOf(next)}), feast);
    model->LevelIdx = level;
    // The choice works on *model, so the model has to be made first.
    boosts = std::make_unique<BoostChoice>(*this, *model, std::array{&view.Boost1View, &view.Boost2View, &view.Boost3View, &view.Boost4View},
                                           feast.SellsBoosts());
    boosts->ShowsTips = feast.SellsBoosts();
    // Targets of a level shown earlier would otherwise stay beside the new ones.
    CommonUtils::DestroyAllChildren(*view.TargetsTransform);
    model->ShowTargets(*view.TargetsTransform, ClientMgr::Instance().CurrWorldId());
    // Zero means no time limit and hides the clock; 90 seconds read as 1:30.
    int seconds = model->TheLevelModel->StaticData()->TimeOut;
    view.TimeLimitTransform->SetActive(seconds > 0);
    view.TimeText->SetText(CommonUtils::FormatTime(seconds, "m:ss"));
    int won = feast.GetLevelCompletedCount();
    FeastGoal goal = feast.GoalAfter(won);
    if (!goal.Aim.empty()) goal.Words = goal.Aim;
    ShowGoal(view.GoalView, goal, won);
    if (WorldGuideData lesson = feast.StartLesson(); lesson.step != GuideStepEnum::None) Run(Explain(lesson));
}

Routine FeastStartController::Explain(WorldGuideData guide) {
    co_await Seconds(0.3f);
    // Only the window knows its button, so target and callback are filled in here. Following the
    // guide does the same as tapping play.
    guide.target = view.PlayButtonTransform;
    guide.callback = [this] { OnBtnPlay(); };
    WorldGuideManager::Instance().TryShowGuide(guide);
}

void FeastStartController::OnBtnPlay() {
    // A tap or the guide's callback may still come while the window closes, and must not start the
    // level a second time.
    if (!IsOpen() || IsClosing()) return;
    std::shared_ptr<LevelCollection> again = levelToRetry.lock();
    // If the lost level is gone, or the feast's next level is another one, the level is loaded as
    // a first try would be.
    if (again && again->ActivityLevelId == level) {
        // If the restart is refused, the window stays for another attempt.
        if (ActivityUtils::PlayAgain(*again, boosts->Chosen())) CloseWindowWithinUIMgr();
    } else if (ActivityUtils::PlayLevel(event->ActivityType(), level, boosts->Chosen())) {
        event->Report(OpsEventAction::PopLevelPlay, false, std::to_string(level));
    }
}

void FeastStartController::OnCloseWindow(bool) { GameStaticMemberManager::Instance().IsRetryUINow = false; }
