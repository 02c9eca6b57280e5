// Asks who leaves the shop with empty hands whether he wants a present: for a video, or for inviting a friend.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/RewardVideoView.h"

enum class RewardedVideoPositionEnum;

class RewardVideoController : public WindowOf<RewardVideoView> {
public:
    static constexpr const char* Path = "Common/RewardVideo";
    static RewardVideoController* Open(bool invite, RewardedVideoPositionEnum position);

    // Shows a video, and gives the coins or gems that belong to its place. False when there is none.
    static bool Watch(RewardedVideoPositionEnum position);

private:
    void PrivateAwake() override;
    void OnPause(bool paused) override;
    void Init(bool invite, RewardedVideoPositionEnum position);

    bool invited = false;                                    // he is in another program to do it
};
