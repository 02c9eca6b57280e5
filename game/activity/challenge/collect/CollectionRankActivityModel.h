// The race for smiles. Guests who were served in good time leave one, in ordinary levels that are won. So many of them open a box,
// three boxes one after the other; and who has more of them than ninety-nine others of the town wins a prize when the time is over.
//
// The others collect by the server's clock, at the hours and with the luck that their habits give them, and never look at the player.
// What a box or a place brings is the player's as soon as it is earned; windows only show it.
#pragma once

#include "game/activity/framework/ActivityModelInterface.h"
#include "game/config/activity/CollectionRankActivityConfigManager.h"
#include "game/economy/RewardUtils.h"

enum class OpsEventAction;
struct StorageCookCollectionRankActivity;

class CollectionRankActivityModel : public ActivityEntityBaseModel<CollectionRankActivityModel>, public LevelPartInterface {
public:
    CollectionRankActivityModel() { activityName = "CollectChallenge"; }

    // -- Smiles and boxes. These are numbered from 1 on
    void AddScore(int count);
    int GetScore() const;
    int GetTaskNumber() const;
    int GetTaskCollectionNumber(int task) const;            // so many smiles it takes
    int GetCurrentTaskId() const;                           // 0 = all are open
    int GetCurrentTaskProgress() const;                     // smiles towards it
    RewardList GetTaskReward(int task) const;
    std::string GetTaskBoxImage(int task) const;            // closed; of its parts "CollectChallenge_RewardBox_1_Up" and "_Down"
    int GetTaskBox(int task) const;                         // which of the boxes that were drawn

    // -- The ranking
    struct RankData {
        int UserId = 0;                                     // among the names, from 1 on; 0 = the player
        int Score = 0;
    };
    std::vector<RankData> GetRankList();                    // as it is now; of equals the player is first
    int GetMyRank();
    RewardList GetRankReward(int rank) const;
    const RobotConfig* GetRobot(int userId) const;

    // -- What the player has won and has not seen yet. Each is told once
    struct OpenedBox {
        int task = 0;
        RewardList rewards;
    };
    std::vector<OpenedBox> TakeOpened() { return std::exchange(opened, {}); }
    bool HasOpened() const { return !opened.empty(); }
    int TakeAdded() { return std::exchange(added, 0); }     // smiles of the last level
    struct Prize {
        int rank = 0;
        RewardList rewards;                                 // none from the eleventh place on
    };
    std::optional<Prize> SettleRank();                      // after the end, once: what his place brings is paid

    void Report(OpsEventAction action, const std::string& data1 = {}, const std::string& data2 = {}, bool isAuto = false) const;

    // What it does in levels
    bool TakesPart(const LevelCollection& level) const override;
    float SmileRatio() const override;
    void SaveResult(LevelCollection& level) override;
    ActivityGameUIInterface* MakeCounter(LevelCollection& level, Node& parent) override;
    bool WarnBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed) override;
    std::string AtStake(const LevelCollection& level, bool failed) const override;

protected:
    bool TakeConfig(const std::string& json) override { return CollectionRankActivityConfigManager::Instance().InitConfigs(json); }
    bool CheckCondition() const override;
    void OnNewSeason() override { opened.clear(), added = 0; }

private:
    const CollectionRankActivityConfig* Rules() const;      // null before the first season
    const StorageCookCollectionRankActivity* Find() const;  // null: nothing has happened yet
    StorageCookCollectionRankActivity& Record();
    void Collect(int count);
    void OpenBox(int task);
    void MakeRivals();
    void BuildRankList();                                   // the others catch up with the clock

    std::vector<OpenedBox> opened;
    int added = 0;
};
inline CollectionRankActivityModel& Race() { return CollectionRankActivityModel::Instance(); }
