// Offers a present to players who leave the shop without buying: for watching a video, or for inviting a friend.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/RewardVideoView.h"

enum class RewardedVideoPositionEnum;

class RewardVideoController : public WindowOf<RewardVideoView> {
public:
    static constexpr const char* Path = "Common/RewardVideo";
    static RewardVideoController* Open(bool invite, RewardedVideoPositionEnum position);

    // Shows a video, and gives the coins or gems for this place. Returns false if there is no video.
    static bool Watch(RewardedVideoPositionEnum position);

private:
    void PrivateAwake() override;
    void OnPause(bool paused) override;
    void Init(bool invite, RewardedVideoPositionEnum position);

    bool inviting = false;                                   // the player is inviting a friend in another program
};
