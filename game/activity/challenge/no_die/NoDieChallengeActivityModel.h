// The way up Mount Sundae: levels that are won one after the other. A number of them make a block, with a camp before it: a player who
// loses a level falls back to that camp. A cup of ice cream waits at the end of each block, once; its content is granted with the win that
// leads there, and windows only show it.
//
// A level that has begun counts as lost until it is won: players who leave it, or end the program during it, begin in the camp again.
#pragma once

#include "game/config/activity/NoDieChallengeConfigManager.h"
#include "game/economy/RewardUtils.h"
#include "game/level/events/ActivityModelInterface.h"

enum class ActivityLevelState { Unlock, Normal, Passed };     // Unlock: still locked; Normal: the next one
enum class ChallengeEggState { Normal, CanOpen, Opened };     // of a cup; Normal: not earned yet
enum class OpsEventAction;
struct StorageCookNoDieChallengeActivity;

class NoDieChallengeActivityModel : public ActivityEntityBaseModel<NoDieChallengeActivityModel>, public ActivityLevelInterface {
public:
    NoDieChallengeActivityModel() { activityName = "NoDieChallenge"; }

    bool IsActivityInReward() const override;                 // only if the player still has something to claim
    const NoDieChallengeConfig* GetActivityConfig() const;    // null before the first season

    // -- How far the player is. Levels and blocks are numbered from 1 on
    int GetLevelCount() const;
    int GetMaxLevelId() const;                                // the highest that is won; 0 = none
    int GetRecommendLevelId() const;                          // the next one; 0 = all are won
    int GetFlagDotIndex() const;                              // the first one of the player's block
    ActivityLevelState StateOf(int levelId) const;
    int BlockOf(int levelId) const;
    int FirstOf(int block) const;

    // -- The cups, one at the end of each complete block that has something for it
    int GetMaxEggCount() const;
    ChallengeEggState EggStateOf(int block) const;
    const NoDieChallengeMilestoneConfig* EggOf(int block) const;
    RewardList GetReward(int block);                          // grants what is in it; empty if it isn't earned, or was opened already

    void ForceGotoLevel(int levelId);                         // marks it and all below it as won
    void ForceBackToCheckPoint(int levelId);                  // the player falls back to the first one of its block
    StorageCookNoDieChallengeActivity& GetStorageActivityData();        // creates it if needed
    const StorageCookNoDieChallengeActivity* FindStorageActivityData() const;   // null: nothing has happened yet
    bool TakeDailyNotice();                                   // true once in each of the server's days: its notice may open
    bool IsMapKnown = false;                                  // it was opened since the game began: no notice any more

    void Report(OpsEventAction action, const std::string& data1 = {}, bool isAuto = false) const;

    // Its levels, in kitchens that it borrows
    int GetLevelId(int activityLevelId) const override;
    std::shared_ptr<const CopyConfig> GetLevelConfig(int levelId, int activityLevelId, const MapConfigSet& kitchen) const override;
    std::shared_ptr<const TimelineConfig> GetTimelineConfig(int activityLevelId) const override;
    int GetUpgradeLevel(int upgradeId, int activityLevelId) const override;
    bool CanPay() override;
    bool Pay(LevelCollection& level) override;
    void GiveBack(LevelCollection& level) override;
    bool PaysCoins() const override { return false; }         // the cups do
    const char* GoalIcon() const override { return "UINoDieChallengeAtlas:NoDieChallenge_icon_goal_hat"; }
    void OnGameWin(LevelCollection& level) override;
    bool OnGameEnd(LevelCollection& level) override;
    bool ShowsBonuses() const override { return true; }
    bool OnGameFail(LevelCollection& level) override;
    bool AskBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed) override;
    bool OnClickExit(LevelCollection& level) override;
    bool HasScene() const override { return true; }
    void Preload() override;
    bool OpenHome(bool recommendLevel) override;

protected:
    bool TakeConfig(const std::string& json) override { return NoDieChallengeConfigManager::Instance().InitConfigs(json); }
    bool CheckCondition() const override;

private:
    const NoDieChallengeLevelConfig* Row(int activityLevelId) const;
    bool IsLevelOfThisSeason() const { return levelSeason == ActivityId(); }

    std::string levelSeason;                                  // the season in which the running level was begun
    bool paid = false;                                        // that level has cost a cherry
    RewardList wonRewards;                                    // what that level has brought, until it is shown
};
inline NoDieChallengeActivityModel& Ladder() { return NoDieChallengeActivityModel::Instance(); }
