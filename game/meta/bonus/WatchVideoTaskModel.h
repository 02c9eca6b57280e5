// A ladder of presents: each video brings the next one, with a wait between two. After the last one, another ladder begins the next day;
// if this one was begun on an earlier day, after two hours at the latest.
#pragma once

#include "engine/core/Manager.h"

struct AdTaskConfig;
struct RewardsConfig;
enum class RewardedVideoPositionEnum;

class WatchVideoTaskModel : public Manager<WatchVideoTaskModel> {
public:
    struct Step {
        int reward = 0, count = 0;
        bool special = false, received = false;
    };

    bool IsRVUnlocked() const;
    bool CanWatchAd() const;                                 // now
    bool IsRewardVideoReady() const;
    bool IsAdAllWatched() const;
    bool TryResetTask();                                     // starts another ladder if it is time; returns whether it has
    std::vector<Step> Steps() const;                         // empty when there is none
    const RewardsConfig* GetCurrentReward() const;           // the next one, at the end the last; null without a ladder
    int GetWaitLeftSecond() const;                           // until the next video
    int GetResetLeftTime() const;                            // seconds until the next ladder; -1 while this one goes on

    // Shows a video, and then gives the reward, even if the window is gone by then; `done` is called with true if it was watched to its
    // end. Returns false if there is no video now.
    bool TryShowRewardAd(RewardedVideoPositionEnum position, std::function<void(bool)> done);

    void ResetTask();
    void ClearWatchVideoCD();                                // these two are for the debug tools
    void DebugFullTask();

private:
    const AdTaskConfig* Ladder() const;
    void GiveReward(RewardedVideoPositionEnum position);
};
