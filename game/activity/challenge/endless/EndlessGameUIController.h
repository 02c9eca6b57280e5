// The goal bar of a tournament game: the score, which may go beyond the last mark, and the day's bowls along the bar. Before each wave of
// guests the kitchen gets a break, and a text that says who comes.
#pragma once

#include "engine/motion/Tween.h"
#include "game/level/events/ActivityGameUIInterface.h"
#include "views/EndlessGameUIView.h"

class LevelCollection;

class EndlessGameUIController : public ActivityGoalBar {
public:
    static EndlessGameUIController* Create(LevelCollection& level, Node& parent);   // null if its template lacks a node
    void SetProgressValue(int value) override;
    void ActionWhenCustomerWalkIn(int count) override;

private:
    void Init(LevelCollection& played);
    void Destroyed() override;
    Routine Announce(size_t banner);

    EndlessGameUIView view;
    LevelCollection* level = nullptr;
    Ref<Node> waveBanner;                            // announces a wave, over the whole screen
    Tween progress;
    int score = 0;
};
