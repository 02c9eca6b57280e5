// The weekly winning streak: it runs for some days of each week, and a certain number of wins in a row opens each of six boxes. Losing or
// giving up a level sets the count back to 0; an opened box stays open. Ending the program during a level costs nothing.
//
// For boxes 4 to 6 the count starts again from 0. The content of a box is granted with the win that opens it; windows only show it.
#pragma once

#include "game/economy/Arriving.h"
#include "game/economy/RewardUtils.h"
#include "game/level/events/ActivityModelInterface.h"

struct StorageCookWinStreakNew;
struct WinStreakNewConfig;

class WinStreakNewModel : public Manager<WinStreakNewModel>, public LevelPartInterface {
public:
    static constexpr int Boxes = 6;

    bool IsOpen() const;                                    // it runs, and isn't completed; false in the holiday kitchen
    int64_t GetStateLastTime() const;                       // milliseconds until it ends; 0 while it is closed
    int WinCount() const;                                   // in a row, towards the boxes of this half
    int Level() const;                                      // number of open boxes
    const WinStreakNewConfig* GetConfig() const;            // null if the tables don't have six boxes that take wins

    // What the last win did, until it is shown.
    struct Win {
        int before = 0, level = 0;                          // WinCount and Level before this win
        bool opened = false;
        Arriving rewards;
    };
    std::optional<Win> TakeWin() { return std::exchange(lastWin, {}); }

    // In the lobby. OpenResult and OpenStart open a window once for each period, and return whether they did.
    void CheckState();                                      // starts the first period when the player has come far enough
    bool OpenResult();                                      // how the last period ended, or that this one is completed
    bool OpenStart();                                       // announces the current period

    void ReportFirstLook();                                 // reports to analytics when the player first looked at it

    // In ordinary levels
    bool TakesPart(const LevelCollection& level) const override;
    void OnLevelBegin(LevelCollection& level) override;
    bool MakeSign(const CopyConfig& level, Node& place) override;
    void SaveResult(LevelCollection& level) override;
    void OnLevelLost(LevelCollection& level, bool left) override;
    bool WarnBeforeGivingUp(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& lose, bool failed) override;
    std::string AtStake(const LevelCollection& level, bool failed) const override;
    bool ShowAfterVictory(LevelCollection& level, const std::function<void()>& next) override;

private:
    bool FirstPeriodStartsNow() const;                      // the first period starts for this player now, whatever day it is
    struct Period {
        int64_t begin = 0, length = 0;                      // milliseconds; `begin` counts from 1970
        bool first = false;
    };
    std::optional<Period> CurrentPeriod() const;
    const StorageCookWinStreakNew* FindRecord() const;      // null: none runs, or nothing has happened in it yet
    StorageCookWinStreakNew* Record();                      // creates it if needed; null while none runs
    StorageCookWinStreakNew* PreviousRecord() const;        // the newest one that is over
    static void SendBI(StorageCookWinStreakNew& record);

    std::optional<Win> lastWin;
};
