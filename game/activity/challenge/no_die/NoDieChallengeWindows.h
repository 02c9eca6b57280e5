// The windows of Mount Sundae. Those that return a truth have opened; else what would have followed them is left to the caller.
#pragma once

#include "game/economy/RewardUtils.h"

#include <functional>

class LevelCollection;
class Node;

namespace NoDieChallengeWindows {

// -- On the mountain
bool OpenMap(bool recommendLevel);                   // its scene's window; `recommendLevel`: the next level is offered at once
void OpenStart(int activityLevelId);
void OfferEnergy();                                  // there are no cherries, or not all
void Explain();
bool TellEnd(const char* text, std::function<void()> next = {});   // the player is at the top, or the mountain melts
void OpenCup(int block, const RewardList& rewards, bool isAuto, std::function<void()> next);   // they are the player's already

// -- Around a level
bool TellWon(LevelCollection& level, const RewardList& cup);       // what it has brought, if it was the last one of its block
bool TellLost(LevelCollection& level);
bool Warn(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave);

// The way from one camp to the next with the cook on this level, as a part of `parent`.
class Course {
public:
    Course(Node& parent, int activityLevelId);
    void JumpOn();                                   // to the next level, or to the cup
    void SlideBack();                                // to the first one

private:
    Node* way = nullptr;
    int place = 1;                                   // among the levels of its block
};

}  // namespace NoDieChallengeWindows
