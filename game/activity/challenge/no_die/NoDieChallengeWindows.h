// The windows of Mount Sundae. Functions that return a bool say whether one has opened; if not, the caller does what would have followed.
#pragma once

#include "game/economy/RewardUtils.h"

#include <functional>

class LevelCollection;
class Node;

namespace NoDieChallengeWindows {

// -- On the mountain
bool OpenMap(bool recommendLevel);                   // the window of its scene; `recommendLevel`: the next level is offered at once
void OpenStart(int activityLevelId);
void OfferEnergy();                                  // offers more cherries
void Explain();
bool ShowEndNotice(const char* text, std::function<void()> next = {});   // the player is at the top, or the season is over
void OpenCup(int block, const RewardList& rewards, bool isAuto, std::function<void()> next);   // they were granted already

// -- Around a level
bool ShowVictory(LevelCollection& level, const RewardList& cup);   // `cup`: what the level has brought, if it was the last one of its block
bool ShowDefeat(LevelCollection& level);
bool Warn(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave);

// The way from one camp to the next with the cook on this level, as a part of `parent`.
class Course {
public:
    Course(Node& parent, int activityLevelId);
    void JumpOn();                                   // to the next level, or to the cup
    void SlideBack();                                // to the first one of the block

private:
    Node* way = nullptr;
    int place = 1;                                   // among the levels of its block
};

}  // namespace NoDieChallengeWindows
