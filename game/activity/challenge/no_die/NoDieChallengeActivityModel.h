// The way up Mount Sundae: levels that are won one after the other. Some of them make a block that ends in a camp, and who loses one
// falls back to the camp below it. A cup of ice cream waits at the end of each block, once; what is in it is the player's with the
// level that leads there, and windows only show it.
//
// A level that was begun counts as lost until it is won: whoever leaves it, or ends the game in its middle, begins in the camp again.
#pragma once

#include "game/activity/framework/ActivityModelInterface.h"
#include "game/config/activity/NoDieChallengeConfigManager.h"
#include "game/economy/RewardUtils.h"

enum class ActivityLevelState { Unlock, Normal, Passed };
enum class ChallengeEggState { Normal, CanOpen, Opened };     // the cup: not earned yet, earned, had
enum class OpsEventAction;
struct StorageCookNoDieChallengeActivity;

class NoDieChallengeActivityModel : public ActivityEntityBaseModel<NoDieChallengeActivityModel>, public ActivityLevelInterface {
public:
    NoDieChallengeActivityModel() { activityName = "NoDieChallenge"; }

    bool IsActivityInReward() const override;                 // only for who still has something to fetch
    const NoDieChallengeConfig* GetActivityConfig() const;    // null before the first season

    // -- How far the player is. Levels and blocks are numbered from 1 on
    int GetLevelCount() const;
    int GetMaxLevelId() const;                                // the highest that is won; 0 = none
    int GetRecommendLevelId() const;                          // the next one; 0 = all are won
    int GetFlagDotIndex() const;                              // the first one of the block that he is in
    ActivityLevelState StateOf(int levelId) const;
    int BlockOf(int levelId) const;
    int FirstOf(int block) const;

    // -- The cups, one at the end of each whole block that has something for it
    int GetMaxEggCount() const;
    ChallengeEggState EggStateOf(int block) const;
    const NoDieChallengeMilestoneConfig* EggOf(int block) const;
    RewardList GetReward(int block);                          // gives what is in it; none when it is not earned, or was had

    void ForceGotoLevel(int levelId);                         // it and all below it are won
    void ForceBackToCheckPoint(int levelId);                  // falls back to the first one of its block
    StorageCookNoDieChallengeActivity& GetStorageActivityData();        // makes it
    const StorageCookNoDieChallengeActivity* FindStorageActivityData() const;   // null: nothing has happened yet
    bool TellToday();                                         // true once in each of the server's days: it may tell of itself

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
    bool IsOfThisSeason() const { return playing == ActivityId(); }

    std::string playing;                                      // the season in which the running level was begun
    bool paid = false;                                        // it has cost a cherry
    RewardList won;                                           // what that level has brought, until it is shown
};
inline NoDieChallengeActivityModel& Ladder() { return NoDieChallengeActivityModel::Instance(); }
