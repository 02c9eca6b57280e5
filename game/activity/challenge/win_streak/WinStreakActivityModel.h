// Levels won in a row bring boosts for the next ones, for as long as the streak lasts. A lost level ends it, and so does ending the program
// during a level, but not leaving or restarting one. Levels of events don't count.
#pragma once

#include "game/config/activity/WinStreakConfigManager.h"
#include "game/level/events/ActivityModelInterface.h"

#include <optional>

enum class BoostTypeEnum;
enum class OpsEventAction;

class WinStreakActivityModel : public ActivityEntityBaseModel<WinStreakActivityModel>, public LevelPartInterface {
public:
    WinStreakActivityModel() { activityName = "WinStreak"; }

    std::vector<BoostTypeEnum> GetActiveBuffs() const;      // what the player has now
    bool IsHaveBuff(BoostTypeEnum boost) const;
    float GetActivatedPercent() const;                      // share of the wins that they need, up to 1
    int GetLevelCountLimitWithReward() const;               // wins that it takes; 0 while it doesn't run
    int GetWinLevelContinuousAmount() const;                // current length of the streak
    std::string Progress() const;                           // "3/5"
    const std::vector<int>& Rewards() const;                // the boosts that it brings

    // What it does in ordinary levels
    bool TakesPart(const LevelCollection&) const override { return IsActivityOpened(); }
    void OnLevelBegin(LevelCollection& level) override;
    void SaveResult(LevelCollection& level) override;
    void OnLevelLost(LevelCollection& level, bool left) override;
    std::vector<BoostTypeEnum> FreeBoosts() const override { return GetActiveBuffs(); }
    bool MakeSign(const CopyConfig& level, Node& place) override;
    bool WarnBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed) override;
    std::string AtStake(const LevelCollection& level, bool failed) const override;
    Node* MakeBadge(LevelCollection& level, Node& parent) override;
    ActivityGameUIInterface* MakeCounter(LevelCollection& level, Node& parent) override;   // no counter: shows the boosts that are active

    void Report(OpsEventAction action, const std::string& data1, const std::string& data2 = {}) const;

protected:
    bool TakeConfig(const std::string& json) override { return WinStreakConfigManager::Instance().InitConfigs(json); }
    bool CheckCondition() const override;
    void OnNewSeason() override { parked.reset(); }

private:
    const WinStreakConfig* Rules() const;                   // null while it does not run
    void SetAmount(int count);

    std::optional<int> parked;                              // the streak while a level runs: the save has 0 then
};
