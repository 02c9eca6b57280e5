// Explains the winning streak, and shows how long it is.
#pragma once

#include "game/activity/challenge/win_streak/WinStreakActivityModel.h"
#include "game/schedule/UIActivityWindow.h"
#include "views/WinStreakActivityDescriptionView.h"
#include "views/WinStreakStackView.h"

class WinStreakActivityDescriptionController : public UIActivityWindow<WinStreakActivityModel, WinStreakActivityDescriptionView> {
public:
    static constexpr const char* Path = "WinStreak/WinStreakActivityDescription";
    static WinStreakActivityDescriptionController* Open();
    void OfferNextLevel();                               // its button then begins the next level
    static void ShowStack(WinStreakStackView& stack);    // a pancake for each win that it takes, and the boost on top
    static void ShowBoost(Image& icon);                  // the first one that the streak brings

private:
    void PrivateAwake() override;
};
