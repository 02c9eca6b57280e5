// The window with the ladder of presents that the player gets for watching videos.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/WatchVideoUIView.h"

enum class RewardedVideoPositionEnum;
struct RewardFlight;

class WatchVideoUIController : public WindowOf<WatchVideoUIView> {
public:
    static constexpr const char* Path = "Common/WatchVideoUI";
    static WatchVideoUIController* Open(RewardedVideoPositionEnum position);

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void Refresh();
    void RefreshButton();
    void Watch();
    void ShowReward(size_t step, RewardFlight won);

    RewardedVideoPositionEnum position{};
    bool busy = false;                               // from the tap on "Watch" until the present has landed
};
