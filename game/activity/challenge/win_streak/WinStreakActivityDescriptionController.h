// What the row of won levels is about, and how far it is.
#pragma once

#include "game/activity/challenge/win_streak/WinStreakActivityModel.h"
#include "game/activity/framework/UIActivityWindow.h"
#include "views/WinStreakActivityDescriptionView.h"
#include "views/WinStreakStackView.h"

class WinStreakActivityDescriptionController : public UIActivityWindow<WinStreakActivityModel, WinStreakActivityDescriptionView> {
public:
    static constexpr const char* Path = "WinStreak/WinStreakActivityDescription";
    static WinStreakActivityDescriptionController* Open();
    void LeadOn();                                       // its button begins the next level
    static void ShowStack(WinStreakStackView& stack);    // a pancake for each won level, and the boost on top
    static void ShowBoost(Image& icon);                  // that it is about

private:
    void PrivateAwake() override;
};
