// What stands in the place of the goal while the tournament is played: the score, which goes on beyond all marks, and the day's bowls
// along its way. Before each wave of guests the kitchen has a moment for itself, and reads who comes.
#pragma once

#include "game/activity/framework/ActivityGameUIInterface.h"
#include "views/EndlessGameUIView.h"

class LevelCollection;

class EndlessGameUIController : public ActivityGoalBar {
public:
    static EndlessGameUIController* Create(LevelCollection& level, Node& parent);   // null when its template lacks something
    void SetProgressValue(int value) override;
    void ActionWhenCustomerWalkIn(int count) override;

private:
    void Init(LevelCollection& played);
    void Destroyed() override;
    Routine Announce(size_t wave);

    EndlessGameUIView view;
    LevelCollection* level = nullptr;
    Ref<Node> coming;                                // over the whole screen
    int score = 0;
};
