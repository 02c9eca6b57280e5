// The winter feast in its two halves: days of snow, whose photos fill an album, and then the bells, for players whose album is full. Each
// half is a season on the server, both with the same dates, and the lobby has one button for both.
#pragma once

#include <string>

class CollectionEvent;

class XmasActivityModelHelper {
public:
    enum class ActivityState {
        None,
        Snow,
        SnowCompletedButBellNotStart,
        SnowNotCompletedAndBellStart,
        Bell,
        RewardSnow,
        RewardBell,
    };
    static ActivityState CurrentState();
    static CollectionEvent& CurrentHalf();           // the half whose turn it is
    static bool IsSnowCompleted();
    static std::string GetLeftTimeStr();             // until the next state, or until the bells begin

    // -- In the lobby
    static bool CheckActivityNoticePop();            // in each state before the reward days, on the last day, and when snow counts double
    static void OpenNotice(bool isAuto);
    static bool NothingHappenedInRewardTime();       // true in the reward days if the player never saw the feast: it then stays hidden

    // -- The bells' street
    static void EnterBellActivity();                 // what the lobby's button does; before the bells begin, it opens the notice
    static void EnterBellActivityScene(bool openLevelStartWindow);
};
