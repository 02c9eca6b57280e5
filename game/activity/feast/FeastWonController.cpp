/*
 * Shows what a won level has brought and moves the goal strip on by one level. Show first puts up
 * the state before the win, then timed routines count up the tokens, advance the strip and, after
 * a second, let the other bonuses come. It relies on the win being recorded already. However the
 * window closes, the callback given to Open takes over, so the home button merely closes it.
 */
#include "game/activity/feast/FeastWonController.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/feast/FeastEvent.h"
#include "game/core/OwnedBy.h"
#include "game/core/Ratio.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"
#include "game/ui/UiUtils.h"

WINDOW(FeastWonController, "Collection/FeastWonUI", "Activity*/FeastWonUI")

void ShowGoal(FeastGoalView& strip, const FeastGoal& goal, int won) {
    strip.transform->SetActive(!goal.Picture.empty());
    if (goal.Picture.empty()) return;
    strip.PictureImage->SetSprite(goal.Picture);
    strip.WordsText->SetText(goal.Words);
    strip.CountText->SetText(fmt::format("{}/{}", won, goal.Levels));
    // Capped, so 7 won of 5 fills the bar and no more.
    strip.ProgressImage->SetFill(std::min(Ratio(won, goal.Levels), 1.0f));
}

FeastWonController* FeastWonController::Open(FeastEvent& feast, LevelCollection& level, const std::function<void()>& next) {
    auto* window = OpenFor<FeastWonController>(feast, "FeastWonUI", [&](FeastWonController& opened) { opened.Show(feast, level); });
    // Registered only if the window opened; otherwise `next` is not called from here.
    if (window) UIManager::Instance().WhenClosed(window->WindowName(), *level.MapRoot, next);
    return window;
}

void FeastWonController::Show(FeastEvent& feast, LevelCollection& level) {
    Run(ShowBonuses(&level));
    view.TitleTextText->SetText(feast.LevelName(level.ActivityLevelId));
    int count = level.GetCurrentActivityCount(feast.ActivityType());
    view.TokenImage->SetSprite(feast.TokenSprite(false));
    // The test for a button keeps a second Show from adding another one, which would open the
    // notice twice.
    if (feast.HasScene() && !view.TokenTransform->Get<Button>()) {   // from its notice the way leads there, out of the kitchen
        view.TokenImage->SetTakesTaps(true);
        view.TokenTransform->Add<Button>().OnClick([&feast] { feast.OpenNotice(false); });
    }
    ShowTimes(view, feast.GetMultiplier());
    view.AmountText->SetText("0");
    Tween::After(0.3f, [this, count] {               // when the window stands still
        Run(CommonUtils::DoNumberJump(&*view.AmountText, 0, count, 0.25f));
    }).On(*this);

    // This level is already counted, so one is taken off. With goals at 3 and 5 levels and 3 won,
    // GoalAfter(2) gives the goal at 3, and the strip goes from 2/3 to 3/3. GoalAfter(3) would
    // skip to the goal at 5.
    int won = feast.GetLevelCompletedCount();
    FeastGoal goal = feast.GoalAfter(won - 1);       // the one that this level has brought nearer
    ShowGoal(view.GoalView, goal, won - 1);
    if (!goal.Picture.empty()) Run(AdvanceGoal(std::move(goal), won));

    if (feast.HasPrize()) view.HomeWordTextMesh->SetTerm("UI_feast_fetch");   // a prize waits there
    // When the feast is over or its last level is won, only the way home remains.
    view.NextButtonTransform->SetActive(feast.IsActivityOpened() && feast.GetLevel());
}

void FeastWonController::PrivateAwake() {
    view.HomeButtonButton->OnClick([this] { Close(); });
    view.NextButtonButton->OnClick([this] {
        auto& feast = dynamic_cast<FeastEvent&>(*event);
        // This window stays open beneath the offer. If the player declines, it closes too, which
        // sets off the callback from Open. The reference is tested because the window may be gone
        // by then.
        feast.OfferNextLevel([self = Ref<FeastWonController>(*this)] {
            if (self) self->CloseWindowWithinUIMgr();
        });
    });
}

// Ignores taps for a second: the last ones were meant for the kitchen. What else the level has brought then comes over this window.
Routine FeastWonController::ShowBonuses(LevelCollection* level) {
    CanvasGroup& all = Panel()->GetOrAdd<CanvasGroup>();
    all.Interactable = false;
    co_await Seconds(1);
    // Taps come back only when the bonuses are done and call this. It belongs to the window, since
    // it holds a reference to part of it.
    std::function<void()> ready = OwnedBy(*this, [&all] { all.Interactable = true; });
    ActivityUtils::ShowBeforeVictory(*level, ready);
}

Routine FeastWonController::AdvanceGoal(FeastGoal goal, int won) {
    co_await Seconds(0.3f);                          // early enough to be seen before the bonuses come
    Image& bar = *view.GoalView.ProgressImage;
    // For a goal of 5 and a third win the bar glides from 0.4 to 0.6. With the wait before, that
    // ends after 0.8 seconds, ahead of the bonuses at one second.
    Tween::Value(bar.Fill(), std::min(Ratio(won, goal.Levels), 1.0f), 0.5f, [&bar](float part) { bar.SetFill(part); }).On(*this);
    co_await Seconds(0.5f);
    // The count changes only now, once the bar has arrived.
    ShowGoal(view.GoalView, goal, won);
    if (won >= goal.Levels) Tween::ShakeScale(*view.GoalView.PictureTransform, 0.8f);
}
