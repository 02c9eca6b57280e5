// A ladder of presents: each video brings the next one, with a wait between two. When the player has been at its top, another one
// begins the next day.
#pragma once

#include "engine/core/Manager.h"

struct AdTaskConfig;
struct RewardsConfig;
enum class RewardedVideoPositionEnum;

class WatchVideoTaskModel : public Manager<WatchVideoTaskModel> {
public:
    struct Step {
        int reward = 0, count = 0;
        bool special = false, had = false;
    };

    bool IsRVUnlocked() const;
    bool CanWatchAd() const;                                 // now
    bool IsRewardVideoReady() const;
    bool IsAdAllWatched() const;
    void TryResetTask();                                     // another ladder may be due
    std::vector<Step> Steps() const;                         // empty when there is none
    const RewardsConfig* GetCurrentReward() const;           // the next one; null when there is none
    int GetWaitLeftSecond() const;                           // until the next video
    int GetResetLeftTime() const;                            // seconds until the next ladder; -1 while this one goes on

    // The reward is the player's when the video is over, whatever has become of the window; `done` hears whether it is. False when
    // there is no video now.
    bool TryShowRewardAd(RewardedVideoPositionEnum position, std::function<void(bool)> done);

    void ResetTask();
    void ClearWatchVideoCD();                                // these two are for the debug tools
    void DebugFullTask();

private:
    const AdTaskConfig* Ladder() const;
    void Pay(RewardedVideoPositionEnum position);
};
