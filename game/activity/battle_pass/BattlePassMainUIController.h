// The season's pass: the way to the moon, with a present on each level.
//
// It shows what has happened since the player last looked, one thing after the other, while no window covers it. All of that is booked
// already, so the player may tap, claim or leave at any time.
#pragma once

#include "game/activity/battle_pass/BattlePassActivityModel.h"
#include "game/schedule/UIActivityWindow.h"
#include "views/BattlePassMainUIView.h"

class BattlePassStepView;
class LongList;
class RewardCellView;

class BattlePassMainUIController : public UIActivityWindow<BattlePassActivityModel, BattlePassMainUIView> {
public:
    static constexpr const char* Path = "BattlePass/BattlePassMainUI";
    static BattlePassMainUIController* Open(UIWindowType type = UIWindowType::Normal);   // null when no season runs or pays rewards
    Node& battlePassIcon() const { return *view.CoinIconTransform; }   // where its coins fly to
    void ShowCoins();                                        // updates bar and badge at once, even behind another window
    bool IsCountingCoins() const { return static_cast<bool>(counting); }   // the bar is still filling

private:
    using Standing = BattlePassActivityModel::Standing;
    using RewardState = BattlePassActivityModel::RewardState;

    void PrivateAwake() override;
    void OnCloseWindow(bool) override;
    bool StaysOpen() const override { return activity().IsShown() && activity().ActivityId() == season; }

    void Refresh();                                          // buttons and texts
    static Standing CurrentStanding();
    void ShowStanding(Standing now);
    void ShowLevel(int level);                               // on the badge; beyond the last one a chest
    void ShowBar(Standing at);

    // -- The track
    void ShowStep(BattlePassStepView& step, int level);
    void ShowReward(RewardCellView& cell, Node& glow, int level, bool gold);
    RewardState StateOf(int level, bool gold) const;         // as far as the player has seen it
    void OnClickReward(int level, bool gold, const Node& cell);
    void ShowTip(PassConst text, const Node& at);
    bool OpenChest();                                        // beyond the last level; false if there is none to open

    // -- What has happened since the player last looked
    Routine ShowNews();
    bool InFront() const;
    Routine UnlockGold();
    Routine LevelUp();
    Routine CountCoins();
    void RaiseBadge(int level);
    Routine FillBar(float to);
    Routine RefillBar();
    Routine MoveBar(float to, float seconds);
    Routine MoveLock(int level, const char* how);
    Routine GlideTo(float index);

    // -- The first visit
    void ExplainTrack();
    void ExplainFree();
    void ShowHelp(std::function<void()> then);
    void ExplainBar(bool alsoBundles);                       // after the first present the bundles wait for the next visit
    void ExplainHelp(bool alsoBundles);
    void ExplainBundles();

    std::string season = activity().ActivityId();            // the window closes when the next one begins
    Standing shown;                                          // what the bar and the badge show
    int reached = 0;                                         // the level that the track shows
    int lockLevel = 0;                                       // where the lock stands
    bool hasUnseenLevels = false;                            // levels were gained that the player hasn't seen
    Ref<Task> counting;                                      // the running CountCoins
    bool opensChest = true;                                  // opens a chest that waits beyond the last level, once
    bool ticketIsNew = false;                                // bought elsewhere: the golden presents open first
    int firstGoldenLock = 0;                                 // from this level on the golden presents look locked
    Ref<LongList> steps;
};
