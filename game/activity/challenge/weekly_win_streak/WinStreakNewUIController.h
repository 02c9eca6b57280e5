// The window of the weekly winning streak: the cook floats a storey higher with each opened box. It shows how far the player is, counts a
// won level, asks before one is given up, and tells how the week ended.
#pragma once

#include "game/activity/challenge/weekly_win_streak/WinStreakNewModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/WinStreakNewUIView.h"

class WinStreakNewUIController : public WindowOf<WinStreakNewUIView> {
public:
    static constexpr const char* Path = "WinStreakNew/WinStreakNewUI";
    static WinStreakNewUIController* Open();
    // `next`, or one of `goBack` and `giveUp`, is called once when the window has closed, however it ends. False if it hasn't opened.
    static bool OpenWin(const WinStreakNewModel::Win& win, std::function<void()> next);
    static bool OpenWarning(bool failed, const std::string& otherLosses, std::function<void()> goBack, std::function<void()> giveUp);
    static bool OpenResult(bool completed);

private:
    void PrivateAwake() override;
    Node* BackKeyButton() const override;            // the button that changes nothing; none while a won level is counted
    void Show(const char* text, const Node& button, bool won = true);
    void ShowRow(int wins, int boxes);
    void ShowRewards(size_t place);
    Routine Count(WinStreakNewModel::Win win);

    std::array<WinStreakNewBoxView*, 3> Boxes() { return {&view.FirstBoxView, &view.SecondBoxView, &view.ThirdBoxView}; }

    int first = 0;                                   // index of the first box that is shown: 0 or 3
};
