// The race for smiles. Guests who are served in good time leave one in ordinary levels, which counts if the level is won. A certain number
// opens a box, three boxes one after the other. When the time is over, the first ten places of the ranking win a prize.
//
// The others are made up: they collect by the server's clock, at the hours and with the luck that their habits give them, whatever the
// player does. The content of a box is granted as soon as it is earned, the prize of a place by SettleRank; windows only show them.
#pragma once

#include "game/config/activity/CollectionRankActivityConfigManager.h"
#include "game/economy/Arriving.h"
#include "game/economy/RewardUtils.h"
#include "game/level/events/ActivityModelInterface.h"

enum class OpsEventAction;
struct StorageCookCollectionRankActivity;

class CollectionRankActivityModel : public ActivityEntityBaseModel<CollectionRankActivityModel>, public LevelPartInterface {
public:
    CollectionRankActivityModel() { activityName = "CollectChallenge"; }

    // -- Smiles and boxes. A task is to fill the jar for one box, numbered from 1 on
    void AddScore(int count);
    int GetScore() const;
    int GetTaskNumber() const;
    int GetTaskCollectionNumber(int task) const;            // smiles that it takes
    int GetCurrentTaskId() const;                           // 0: all are open
    int GetCurrentTaskProgress() const;                     // smiles towards it
    RewardList GetTaskReward(int task) const;
    std::string GetTaskBoxImage(int task) const;            // the closed box
    int GetTaskBox(int task) const;                         // number of the box's pictures

    // -- The ranking (CollectionRankRivals.cpp)
    struct RankData {
        int UserId = 0;                                     // row in the table of rivals, from 1 on; 0: the player
        int Score = 0;
    };
    std::vector<RankData> GetRankList();                    // as it is now; with equal scores the player comes first
    int GetMyRank();
    RewardList GetRankReward(int rank) const;
    const RobotConfig* GetRobot(int userId) const;

    // -- What the player has won, but hasn't seen yet. Each is returned once
    struct OpenedBox {
        int task = 0;
        Arriving rewards;
    };
    std::vector<OpenedBox> TakeOpenedBoxes() { return std::exchange(openedBoxes, {}); }
    bool HasOpenedBoxes() const { return !openedBoxes.empty(); }
    struct Progress {
        int task = 0, smiles = 0, needed = 0;               // task 0: all boxes are open
    };
    Progress GetShownProgress() const;                      // a box stays full until the player has seen it open
    int TakeNewSmiles() { return std::exchange(newSmiles, 0); }   // smiles of the last level
    struct Prize {
        int rank = 0;
        Arriving rewards;                                   // none from the eleventh place on
    };
    std::optional<Prize> SettleRank();                      // in the reward days, once: grants what the player's place brings

    void Report(OpsEventAction action, const std::string& data1 = {}, const std::string& data2 = {}, bool isAuto = false) const;

    // -- In levels. CollectChallengeNotices.cpp has the counter and the warning
    bool TakesPart(const LevelCollection& level) const override;
    float SmileRatio() const override;
    void SaveResult(LevelCollection& level) override;
    ActivityGameUIInterface* MakeCounter(LevelCollection& level, Node& parent) override;
    bool WarnBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed) override;
    std::string AtStake(const LevelCollection& level, bool failed) const override;

protected:
    bool TakeConfig(const std::string& json) override { return CollectionRankActivityConfigManager::Instance().InitConfigs(json); }
    bool CheckCondition() const override;
    void OnNewSeason() override {
        openedBoxes.clear();
        newSmiles = 0;
    }

private:
    const CollectionRankActivityConfig* Rules() const;      // null before the first season
    const StorageCookCollectionRankActivity* FindRecord() const;   // null: nothing has happened yet
    StorageCookCollectionRankActivity& Record();
    void Collect(int count);
    void OpenBox(int task);
    void MakeRivals();
    void BuildRankList();                                   // brings the rivals up to the current time

    std::vector<OpenedBox> openedBoxes;
    int newSmiles = 0;
};
inline CollectionRankActivityModel& Race() { return CollectionRankActivityModel::Instance(); }
