// Levels put diamonds aside, which the player can buy.
#pragma once

#include "engine/core/Manager.h"

class LevelCollection;

class PiggyBankActivityModel : public Manager<PiggyBankActivityModel> {
public:
    bool IsActivityOpened() const;
    int GetRewardDiamondNumber() const;                      // what is in it
    int GetRewardUp() const;                                 // what it holds
    void CreatPoint(Node& parent);                           // its hang tag
    void ShowFilling(LevelCollection& level, std::function<void()> done);   // after a won level
};
