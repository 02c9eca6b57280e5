// The winter feast in its two halves: days of snow, whose photos fill an album, and then the bells, for who has it whole. Each is a
// season of the server, both with the same days, and the lobby has one way to both.
#pragma once

#include <string>

class CollectionEvent;
class XmasSnowActivityModel;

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
    static CollectionEvent& Current();               // whose turn it is
    static bool IsSnowCompleted();
    static std::string GetLeftTimeStr();             // until the next state; before the bells until they begin

    // -- In the lobby
    static bool CheckActivityNoticePop();            // once in each state, and on the last day; and when the snow begins to count double
    static void OpenNotice(bool isAuto);
    static bool NothingHappenedInRewardTime();       // he has never seen the feast, so he is not asked for what is left of it
    static void MarkAsSeen();

    // -- The bells' street
    static void EnterBellActivity();                 // as the lobby's button does: or what there is to say about it
    static void EnterBellActivityScene(bool openLevelStartWindow);
};
