// The last window after a won level of a feast: what its guests have left, and how far it is to the next goal.
#pragma once

#include "game/activity/collection/CollectionWindow.h"
#include "views/FeastWonUIView.h"

class FeastEvent;
class LevelCollection;
struct FeastGoal;

void ShowGoal(FeastGoalView& strip, const FeastGoal& goal, int won);   // hides the strip if there is no goal

class FeastWonController : public CollectionWindow<FeastWonUIView> {
public:
    // `next` is called once, if the player hasn't gone on to the next level.
    static FeastWonController* Open(FeastEvent& feast, LevelCollection& level, const std::function<void()>& next);

private:
    void PrivateAwake() override;
    bool StaysOpen() const override { return true; }   // even after the feast: it leads out of the level
    void Show(FeastEvent& feast, LevelCollection& level);
    Routine ShowBonuses(LevelCollection* level);
    Routine AdvanceGoal(FeastGoal goal, int won);
};
