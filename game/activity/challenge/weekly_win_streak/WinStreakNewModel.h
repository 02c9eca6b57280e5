// The week's row of won levels: it runs for some days of each week, and so many wins in a row open each of six boxes. A level that is
// lost or given up sets the count back to 0; an opened box stays open. A game that ended in the middle of one costs nothing.
//
// Boxes 4 to 6 count anew from the third on. What a box holds is the player's with the win that opens it; windows only show it.
#pragma once

#include "game/activity/framework/ActivityModelInterface.h"
#include "game/economy/RewardUtils.h"

struct StorageCookWinStreakNew;
struct WinStreakNewConfig;

class WinStreakNewModel : public Manager<WinStreakNewModel>, public LevelPartInterface {
public:
    static constexpr int Boxes = 6;

    bool IsOpen() const;                                    // it runs, and is not completed; nowhere in a kitchen that is only lent
    int64_t GetStateLastTime() const;                       // milliseconds until it ends; 0 while it is closed
    int WinCount() const;                                   // in a row, towards the boxes of this half
    int Level() const;                                      // so many boxes are open
    const WinStreakNewConfig* GetConfig() const;            // null when the tables have no six boxes

    // What the last win did, until it was shown.
    struct Win {
        int before = 0, level = 0;                          // both as they were
        bool opened = false;
        RewardList rewards;
    };
    std::optional<Win> TakeWin() { return std::exchange(last, {}); }

    // In the lobby. True when a window has opened.
    void CheckState();                                      // a first period begins when the player has come far enough
    bool OpenResult();                                      // of the one that is over or completed
    bool OpenStart();                                       // of the one that runs

    void Seen();                                            // the player looks at it: analytics hears when he first did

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
    bool BeginsWithHim() const;                             // a first period, whatever day it is
    struct Period {
        int64_t begin = 0, length = 0;                      // milliseconds since 1970
        bool first = false;
    };
    std::optional<Period> Now() const;
    const StorageCookWinStreakNew* Find() const;            // null: nothing has happened in it yet
    StorageCookWinStreakNew* Record();                      // makes it; null while none runs
    StorageCookWinStreakNew* Before() const;                // the newest one that is over
    static void SendBI(StorageCookWinStreakNew& record);

    std::optional<Win> last;
};
