// The tournament: one endless level is played for the highest score, until a guest leaves and no other chance is taken. A few games
// are free and come back with time (EndlessActivityEnergyModel), others cost gems. Each day's best score opens up to three bowls, and the
// best of all days counts in the ranking (RankingModel), whose prizes are given when the tournament is over.
//
// A game that has begun is used up; it is given back only if the program ends during it.
#pragma once

#include "game/economy/Arriving.h"
#include "game/economy/RewardUtils.h"
#include "game/level/events/ActivityModelInterface.h"

enum class BoostTypeEnum;
enum class OpsEventAction;
struct EndlessActivityConfig;
struct StorageCookEndlessActivity;

class EndlessActivityModel : public ActivityEntityBaseModel<EndlessActivityModel>, public ActivityLevelInterface {
public:
    static constexpr int MaxRewardShardRankNum = 3, boxes = 3, noRank = 9999;

    EndlessActivityModel() { activityName = "Endless"; }

    bool IsActivityInReward() const override;        // until the player has got the prize
    const EndlessActivityConfig* GetActivityConfig() const;              // null while there is none
    StorageCookEndlessActivity& GetStorageActivityData() const;          // of this tournament; a new one starts with all free games

    // -- A game
    bool Play(std::vector<BoostTypeEnum> boosts, bool withDiamonds);     // false: it is over. Paid when the kitchen is ready
    void GiveBackUnplayed();                                             // what was paid for a game during which the program ended
    struct Result {
        int Score = 0, ComboCoin = 0;
        int RankPercent = 0;                         // percentage of all players said to be worse
        bool IsNewRecord = false, Doubled = false;
    };
    const Result& LastResult() const { return last; }
    bool IsPlayedToday() const { return GetOneDayMaxScore() > 0; }
    int GetHistoryBestScore() const;

    // -- The day's bowls, 1 to 3
    int GetOneDayMaxScore() const;
    bool IsDailyBoxOpen(int box) const;
    bool HasSeenDailyBox(int box) const { return IsDailyBoxOpen(box) && std::ranges::count(opened, box) == 0; }   // open
    void OpenDailyBoxes();                           // those that the day's best score has reached; grants what is in them
    std::vector<int> TakeOpenedBoxes();              // that the player hasn't seen yet

    // -- The ranking
    int GetMyRankNum() const;                        // as the server last said; noRank if there is none
    void CommitLocalBestScore(std::function<void(bool known)> done);     // unless the server knows it already
    void RequestRankingListReward();                 // after the tournament: grants the prize for the final rank
    struct Prize {
        int Rank = noRank;
        Arriving Rewards;
    };
    std::optional<Prize> TakePrize() { return std::exchange(prize, {}); }   // one that was given, and not yet shown

    bool IsEnterSceneByIcon = false;                 // the player comes from the invitation

    // -- What the old man says: once a day, and more the first time
    std::vector<std::string> OldManTalk() const;     // text keys; empty if he has said it today
    void OldManHasTalked();

    // -- Its level
    int GetLevelId(int activityLevelId) const override;
    std::shared_ptr<const CopyConfig> GetLevelConfig(int levelId, int activityLevelId, const MapConfigSet& tables) const override;
    std::shared_ptr<const TimelineConfig> GetTimelineConfig(int activityLevelId) const override;
    int GetUpgradeLevel(int upgradeId, int activityLevelId) const override;
    std::string LevelName(int activityLevelId) const override;
    bool CanPay() override { return IsActivityOpened(); }
    bool Pay(LevelCollection& level) override;
    void GiveBack(LevelCollection&) override {}
    bool IsWon(const LevelCollection& level, bool reached) const override;
    bool PaysCoins() const override { return false; }
    void OnGameWin(LevelCollection& level) override { Finish(level); }
    void OnGameLost(LevelCollection& level, bool left) override;
    bool OnGameEnd(LevelCollection& level) override;
    bool ShowsBonuses() const override { return true; }
    bool OnGameFail(LevelCollection& level) override;
    bool OnClickExit(LevelCollection& level) override;
    bool AskBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed) override;
    ActivityGoalBar* MakeGoalBar(LevelCollection& level, Node& parent) override;
    bool HasScene() const override { return true; }
    void Preload() override;
    bool OpenHome(bool recommendLevel) override;

    void Report(OpsEventAction action, const std::string& data1 = {}, bool isAuto = false) const;

protected:
    void Created() override;
    bool TakeConfig(const std::string& json) override;
    bool CheckCondition() const override;
    void OnNewSeason() override;
    void OnActivityStateUpdate(State old) override;

private:
    std::string Today() const;                       // the tournament's day; after its end the last one
    void Finish(const LevelCollection& level);
    void SaveBestScore(int score);
    void GivePrize();
    void ForgetAnswers();                            // the server's, also those still on their way

    int generation = 0;                              // changes with season, save and player: answers to older requests are ignored
    bool withDiamonds = false;                       // the player has agreed to pay for the next game
    Result last;
    std::vector<int> opened;
    std::vector<Arriving> inOpened;                  // what was in them
    int committedScore = 0;                          // the best score that the server is known to have
    bool asksForPrize = false;
    std::optional<Prize> prize;
};
inline EndlessActivityModel& Tournament() { return EndlessActivityModel::Instance(); }
