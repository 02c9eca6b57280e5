// After a won level of a feast, and after what it has paid: what its guests have left, and how far it is to the next goal.
#pragma once

#include "game/activity/collection/CollectionWindow.h"
#include "views/FeastWonUIView.h"

class FeastEvent;
class LevelCollection;
struct FeastGoal;

void ShowGoal(FeastGoalView& strip, const FeastGoal& goal, int won);   // hides it when there is none

class FeastWonController : public CollectionWindow<FeastWonUIView> {
public:
    // `next` comes once, when the player has not gone on to the next level.
    static FeastWonController* Open(FeastEvent& feast, LevelCollection& level, const std::function<void()>& next);

private:
    void PrivateAwake() override;
    bool Lasts() const override { return true; }     // it leads out of the level
    void Show(FeastEvent& feast, const LevelCollection& level);
    Routine Rest();
    Routine CountOn(FeastGoal goal, int won);
};
