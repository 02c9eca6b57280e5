// Levels won in a row bring boosts for the next ones, for as long as the row holds. A lost level ends it, and so does a game that ends
// in the middle of one; not a level that was left or begun anew. Levels of events don't count.
#pragma once

#include "game/activity/framework/ActivityModelInterface.h"
#include "game/config/activity/WinStreakConfigManager.h"

#include <optional>

enum class BoostTypeEnum;
enum class OpsEventAction;

class WinStreakActivityModel : public ActivityEntityBaseModel<WinStreakActivityModel>, public LevelPartInterface {
public:
    WinStreakActivityModel() { activityName = "WinStreak"; }

    std::vector<BoostTypeEnum> GetActiveBuffs() const;      // what the player has now
    bool IsHaveBuff(BoostTypeEnum boost) const;
    float GetActivatedPercent() const;                      // of the way to them, up to 1
    int GetLevelCountLimitWithReward() const;               // so many wins it takes; 0 while it does not run
    int GetWinLevelContinuousAmount() const;                // so many there are
    std::string Progress() const;                           // "3/5"
    const std::vector<int>& Rewards() const;                // the boosts that it is about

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
    ActivityGameUIInterface* MakeCounter(LevelCollection& level, Node& parent) override;   // none, but what the row brings

    void Report(OpsEventAction action, const std::string& data1, const std::string& data2 = {}) const;

protected:
    bool TakeConfig(const std::string& json) override { return WinStreakConfigManager::Instance().InitConfigs(json); }
    bool CheckCondition() const override;
    void OnNewSeason() override { parked.reset(); }

private:
    const WinStreakConfig* Rules() const;                   // null while it does not run
    void SetAmount(int count);

    std::optional<int> parked;                              // the row, while a level runs: the save has none then
};
